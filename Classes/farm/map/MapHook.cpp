// For whoever paints a chapter: tests/drive looks about on the land.
#include "Young/DriverHooks.h"
#include "engine/core/Stage.h"
#include "farm/map/FarmPointerPossible.h"

namespace {

const DriverHook farmHook("farm", "PLACE|all", "looks at a place of the farm, or at as much of it as a screen can show",
                          [](const DriverHook::Words& words) -> std::string {
                              const auto& shown = engine::Stage::get().scene()->children();
                              for (const auto& child : shown) {
                                  const auto map = std::dynamic_pointer_cast<FarmPointerPossible>(child);
                                  if (!map || words.empty()) continue;
                                  if (words[0] == "all") {
                                      map->updateMapConfiguration();
                                  } else {
                                      map->setMapAfricaInventionIndex(std::stoi(words[0]) - 1);
                                  }
                                  return {};
                              }
                              throw std::runtime_error("there is no farm here, or no place was named");
                          });

} // namespace
