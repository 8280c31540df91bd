// For whoever paints a chapter: tests/drive looks about on the land.
#include "Young/DriverHooks.h"
#include "farm/map/FarmLand.h"

namespace {

const DriverHook farmHook("farm", "PLACE|all", "looks at a place of the farm, or at as much of it as a screen can show",
                          [](const DriverHook::Words& words) -> std::string {
                              const auto map = FarmPointerPossible::onScreen();
                              // The test for empty words has to come first, because words[0] is
                              // read right below.
                              if (!map || words.empty()) throw std::runtime_error("no farm is here, or no place named");
                              if (words[0] == "all") {
                                  map->updateMapConfiguration();
                              } else {
                                  // Places are named from 1 while the map counts from 0, so "3"
                                  // looks at index 2. A word that doesn't begin with a number
                                  // makes std::stoi throw.
                                  map->setMapAfricaInventionIndex(std::stoi(words[0]) - 1);
                              }
                              return {};
                          });

} // namespace
