// The game as its host sees it. The host has set Host, engine::files and engine::Store before; between these calls it
// runs engine::Stage::frame and paint.
#pragma once

namespace game {

/// Sizes the screen, reads texts and names, counts the launch and runs the first scene. Where the store couldn't be
/// opened, the player is told, and the game begins as soon as it can.
void launch();
/// The player looks elsewhere: the host stops its frames, and all sound pauses. What was played is safe in the store.
void background();
void foreground();
/// In good order: closes scenes and store.
void quit();

} // namespace game
