# Fails when a file of the store includes what it must not see:
#   database/     sees neither the shop nor the core, and shop/ doesn't see the core
#   connectors/   is the game's side of the bridges, and sees everything
#   the rest      sees neither the game's model, world, screens and features, nor the connectors; the widgets in
#                 screens/cards/ and screens/currency/, the card of a pack and the base of badges are for everybody
# Tests and developer pages look wherever they like.

set(store ${CMAKE_CURRENT_LIST_DIR})
file(GLOB_RECURSE files RELATIVE ${store} ${store}/*.h ${store}/*.cpp)
list(FILTER files EXCLUDE REGEX "^connectors/|(^|/)(tests|testing|debug|benchmarks)/")

set(above_database "shop|core|views")
set(above_shop "core|views")

foreach(file IN LISTS files)
  file(STRINGS ${store}/${file} includes REGEX "^#include \"")
  string(REGEX MATCH "^[a-z]+" folder ${file})
  if(DEFINED above_${folder})
    set(upward ${includes})
    list(FILTER upward INCLUDE REGEX "\"store/(${above_${folder}})/")
    foreach(include IN LISTS upward)
      message(SEND_ERROR "store/${file}: error: ${include} lies above it")
    endforeach()
  endif()
  list(FILTER includes INCLUDE REGEX "\"(simulation|world|screens|features|store/connectors)/")
  list(FILTER includes EXCLUDE REGEX "\"screens/(cards/|currency/|card_packs/final_rewards|hud/badges/popup_event)")
  foreach(include IN LISTS includes)
    message(SEND_ERROR "store/${file}: error: only store/connectors/ may have ${include}")
  endforeach()
endforeach()
