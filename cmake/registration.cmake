# Writes the calls that register a room's classes, so that a new folder edits no shared list.
#
# A function is named after the path of its file, and needs no header:
#   screens/build_menu/register_components.cpp   void RegisterScreensBuildMenuComponents()
#   screens/build_menu/register_assets.cpp       void RegisterScreensBuildMenuAssets(Assets& assets)
#
# The generated "screens/registration.h" declares RegisterScreensRoom() and RegisterScreensRoomAssets(assets),
# which call those of all folders in the order of their paths.

set(REGISTRATION ${CMAKE_BINARY_DIR}/registration)

# screens/build_menu -> ScreensBuildMenu
function(pascal_case PATH RESULT)
  string(REGEX MATCHALL "[A-Za-z0-9]+" words ${PATH})
  set(name "")
  foreach(word IN LISTS words)
    string(SUBSTRING ${word} 0 1 first)
    string(SUBSTRING ${word} 1 -1 rest)
    string(TOUPPER ${first} first)
    string(APPEND name ${first}${rest})
  endforeach()
  set(${RESULT} ${name} PARENT_SCOPE)
endfunction()

# Adds to TARGET_NAME the header HEADER.h and its source, with Register<NAME>() and Register<NAME>Assets().
function(add_registration TARGET_NAME HEADER NAME COMPONENT_FUNCTIONS ASSET_FUNCTIONS)
  set(declarations "")
  set(components "")
  set(assets "")
  foreach(function IN LISTS COMPONENT_FUNCTIONS)
    string(APPEND declarations "void ${function}();\n")
    string(APPEND components "    ${function}();\n")
  endforeach()
  foreach(function IN LISTS ASSET_FUNCTIONS)
    string(APPEND declarations "void ${function}(Assets& assets);\n")
    string(APPEND assets "    ${function}(assets);\n")
  endforeach()
  set(begin "// Written by cmake/registration.cmake.\nnamespace Velmora {\nclass Assets;\n")
  file(CONFIGURE OUTPUT ${REGISTRATION}/${HEADER}.h CONTENT
    "#pragma once\n${begin}void Register${NAME}();\nvoid Register${NAME}Assets(Assets& assets);\n}\n")
  file(CONFIGURE OUTPUT ${REGISTRATION}/${HEADER}.cpp CONTENT
    "${begin}${declarations}void Register${NAME}() {\n${components}}\nvoid Register${NAME}Assets(Assets& assets) {\n${assets}}\n}\n")
  target_sources(${TARGET_NAME} PRIVATE ${REGISTRATION}/${HEADER}.cpp)
endfunction()

# The functions of one KIND, Components or Assets, that SOURCES define. These are relative to the checkout.
function(registration_functions SOURCES KIND RESULT)
  string(TOLOWER ${KIND} file)
  set(functions "")
  foreach(source IN LISTS SOURCES)
    if(source MATCHES "^(.*)/register_${file}\\.cpp$")
      pascal_case(${CMAKE_MATCH_1} name)
      list(APPEND functions Register${name}${KIND})
    endif()
  endforeach()
  set(${RESULT} ${functions} PARENT_SCOPE)
endfunction()

# FOLDER and SOURCES are relative to the checkout.
function(add_room_registration TARGET_NAME FOLDER SOURCES)
  registration_functions("${SOURCES}" Components component_functions)
  registration_functions("${SOURCES}" Assets asset_functions)
  pascal_case(${FOLDER} room)
  add_registration(${TARGET_NAME} ${FOLDER}/registration ${room}Room "${component_functions}" "${asset_functions}")
  set_property(GLOBAL APPEND PROPERTY REGISTERED_ROOMS ${room}Room)
endfunction()

# RegisterAllRooms() and RegisterAllRoomsAssets(assets) in "app/all_rooms.h", for the rooms added so far.
function(add_game_registration TARGET_NAME)
  get_property(rooms GLOBAL PROPERTY REGISTERED_ROOMS)
  list(TRANSFORM rooms PREPEND Register OUTPUT_VARIABLE component_functions)
  list(TRANSFORM component_functions APPEND Assets OUTPUT_VARIABLE asset_functions)
  add_registration(${TARGET_NAME} app/all_rooms AllRooms "${component_functions}" "${asset_functions}")
endfunction()
