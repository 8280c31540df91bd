-- The same scenes as GraphicsBench, drawn with LOVE: CPU time a frame.
local function bytes(path) local f = assert(io.open(path, "rb")) local all = f:read("*a") f:close() return love.filesystem.newFileData(all, path) end
function love.load()
  local g, resources = love.graphics, "build/resources"
  local sheet = g.newImage(love.image.newImageData(bytes(resources .. "/sheets/cards_1.png")))
  local font = g.newFont(bytes(resources .. "/pinvoke/adviceall_west.ttf"), 30)
  g.setFont(font)
  local function measure(name, frame)
    local function one() g.origin() g.clear() frame() g.present() end
    for i = 1, 5 do one() end
    local frames, begun = 200, os.clock()
    for i = 1, frames do one() end
    print(string.format("LOVE %-24s %8.0f us", name, (os.clock() - begun) * 1e6 / frames))
  end
  love.window.setMode(1280, 720, { vsync = 0 })
  local sky, card = g.newImage(love.image.newImageData(bytes(resources .. "/sheets/skies_1.png"))), g.newQuad(240, 0, 180, 276, sheet:getDimensions())
  measure("pixels", function()
    g.draw(sky, 0, 0, 0, 1280 / 1695, 720 / 960)
    for i = 1, 500 do g.draw(sheet, card, i * 37 % 1180 + 5, i * 91 % 580 + 1, 0, 0.5) end
  end)
  love.window.setMode(64, 36, { vsync = 0 })
  g.setFont(font)
  local flights = {}
  for i = 0, 9999 do
    flights[i + 1] = { quad = g.newQuad(i % 4 * 184 + 240, 0, 100, 100, sheet:getDimensions()), x = i * 37 % 1280, y = i * 91 % 720, tx = i * 53 % 1280, ty = i * 17 % 720, time = 0, there = 1 + i % 7 / 7 }
  end
  measure("sprites", function()
    for _, f in ipairs(flights) do
      f.time = f.time + 1 / 60
      if f.time >= f.there then f.time = f.time - f.there f.x, f.y, f.tx, f.ty = f.tx, f.ty, f.x, f.y end
      local part = f.time / f.there
      g.draw(sheet, f.quad, f.x + (f.tx - f.x) * part, f.y + (f.ty - f.y) * part)
    end
  end)
  local number = 10000
  measure("changing texts", function()
    for i = 0, 1999 do number = number + 1 g.print(tostring(number), i % 10 * 120, math.floor(i / 10) % 12 * 60) end
  end)
  love.event.quit()
end
