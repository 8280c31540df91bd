// The game's packed files, wherever the platform keeps them. Names are relative, with "/"; the first search path that
// has a file wins, then the root itself.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine::files {

/// Where the packed files lie: a folder on the desktop, the package on a phone (empty: the platform's own place).
void setRoot(std::string folder);
void addSearchPath(std::string folder);
void forgetSearchPaths();

/// The whole file, or nothing where there is none. Missing files are the caller's to report.
std::optional<std::string> read(std::string_view name);
bool exists(std::string_view name);
/// read() gives this from now on, whether there is such a file or not: a script's own level.
void replace(std::string name, std::string content);
bool replaced(std::string_view name);
/// The path under which the platform's libraries can open it; empty where there is none.
std::string find(std::string_view name);

/// Where the game may write: its store lies there.
std::string writableFolder();
void setWritableFolder(std::string folder);

} // namespace engine::files
