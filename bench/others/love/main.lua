-- The scenes of ours.cpp, drawn with LOVE.
local function bytes(path) local f = assert(io.open(path, "rb")) local all = f:read("*a") f:close() return love.filesystem.newFileData(all, path) end
function love.errorhandler(what) io.stderr:write(what, "\n") return function() return 1 end end -- not a screen that waits for somebody
function love.load(words)
  local what, frames = words[1], tonumber(words[2])
  local g = love.graphics
  local crowd = what == "crowd"
  if crowd or what == "pixels" then love.window.setMode(1280, 720, { vsync = 0 }) end
  local sheet = g.newImage(love.image.newImageData(bytes("build/others/card.png")))
  g.setFont(g.newFont(bytes("build/resources/pinvoke/adviceall_west.ttf"), 30))
  local draw
  if what == "pixels" then
    local sky = g.newImage(love.image.newImageData(bytes("build/others/land.png")))
    function draw()
      g.draw(sky, 0, 0, 0, 1280 / 1695, 720 / 960)
      for i = 1, 500 do g.draw(sheet, i * 37 % 1180 + 5, i * 91 % 580 + 1, 0, 0.5) end
    end
  elseif crowd or what == "sprites" then
    local flights, side = {}, crowd and 100 or 36
    for i = 0, 9999 do
      flights[i + 1] = { quad = g.newQuad(i % 4 * 20, 0, side, side, sheet:getDimensions()), x = i * 37 % 1280, y = i * 91 % 720, tx = i * 53 % 1280, ty = i * 17 % 720, time = 0, there = 1 + i % 7 / 7 }
    end
    function draw()
      for _, f in ipairs(flights) do
        f.time = f.time + 1 / 60
        if f.time >= f.there then f.time = f.time - f.there f.x, f.y, f.tx, f.ty = f.tx, f.ty, f.x, f.y end
        local part = f.time / f.there
        g.draw(sheet, f.quad, f.x + (f.tx - f.x) * part, f.y + (f.ty - f.y) * part)
      end
    end
  else
    local number = 10000
    function draw()
      for i = 0, 1999 do number = number + 1 g.print(tostring(number), i % 10 * 120, math.floor(i / 10) % 12 * 60) end
    end
  end
  local begun
  for i = -5, frames - 1 do
    if i == 0 then begun = os.clock() end
    g.origin() g.clear() draw() g.present()
  end
  print(string.format("%.0f", (os.clock() - begun) * 1e6 / frames))
  love.event.quit()
end
