function love.conf(t) t.window.width = 64 t.window.height = 36 t.window.vsync = 0 t.modules.audio = false t.modules.joystick = false t.modules.physics = false end
