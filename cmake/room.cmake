# room(NAME [ABOVE ROOM ...] [PRECOMPILED KIND] [WHOLE_GAME_TESTS] [LIBRARIES ...] [SOURCES ...])
# One library from all .cpp files of the folder NAME, and from generated SOURCES.
#
# Headers are included as "room/path/header.h". A room's include path holds only the rooms that stand
# before it in ROOMS (each reached through a link of its own in the build folder), so an include that
# points upward doesn't compile.
#
# Folders with a meaning, at any depth:
#   debug/ (and engine/gui/)  developer tools, which players don't get
#   tests/, testing/          tests and robot scripts, and what the tests of several rooms share: tests.cmake
#   benchmarks/               the program NAME_benchmarks
#   tools/, program/          programs of their own, which the room adds itself
function(room NAME)
  cmake_parse_arguments(ROOM "WHOLE_GAME_TESTS" "PRECOMPILED" "ABOVE;LIBRARIES;SOURCES" ${ARGN})
  if(NOT ROOM_ABOVE)
    room_below(${NAME} ROOM_ABOVE)
  endif()
  if(NOT ROOM_PRECOMPILED)
    set(ROOM_PRECOMPILED game)
  endif()
  room_library(${NAME} ${NAME} ${ROOM_PRECOMPILED} PUBLIC ${ROOM_SOURCES})
  target_link_libraries(${NAME} PUBLIC ${ROOM_ABOVE} ${ROOM_LIBRARIES})
  room_tests(${NAME} ${NAME} ${ROOM_PRECOMPILED} ${ROOM_WHOLE_GAME_TESTS})
  room_benchmarks(${NAME} ${NAME} ${ROOM_PRECOMPILED})
endfunction()

# feature(NAME): the library of the folder features/NAME. It sees the rooms below features/ and no other feature.
function(feature NAME)
  room_below(features below)
  room_library(${NAME} features/${NAME} game PRIVATE)
  target_link_libraries(${NAME} PUBLIC ${below})
  room_tests(${NAME} features/${NAME} game TRUE)
  room_benchmarks(${NAME} features/${NAME} game)
endfunction()

function(room_library NAME FOLDER PRECOMPILED VISIBILITY)
  room_files(sources ${FOLDER} *.cpp)
  list(FILTER sources EXCLUDE REGEX "/(tests|testing|benchmarks|tools|program)/")
  if(NOT VELMORA_DEVELOPER)
    list(FILTER sources EXCLUDE REGEX "/debug/|^engine/gui/")
  endif()
  list(TRANSFORM sources PREPEND ${CMAKE_SOURCE_DIR}/ OUTPUT_VARIABLE paths)
  add_library(${NAME} ${paths} ${ARGN})
  set_target_properties(${NAME} PROPERTIES DEFINE_SYMBOL "" OUTPUT_NAME velmora_${NAME})
  add_room_registration(${NAME} ${FOLDER} "${sources}")
  room_link(${NAME} ${FOLDER})
  target_include_directories(${NAME} ${VISIBILITY} ${ROOM_LINKS}/${NAME} ${REGISTRATION})
  use_precompiled(${NAME} ${PRECOMPILED})
endfunction()

add_custom_target(all_benchmarks)

function(room_benchmarks NAME FOLDER PRECOMPILED)
  room_sources_in(benchmarks ${FOLDER} benchmarks)
  if(NOT benchmarks)
    return()
  endif()
  find_package(benchmark REQUIRED)
  add_executable(${NAME}_benchmarks EXCLUDE_FROM_ALL ${benchmarks})
  target_link_libraries(${NAME}_benchmarks PRIVATE ${NAME} benchmark::benchmark_main)
  add_dependencies(all_benchmarks ${NAME}_benchmarks)
  if(PRECOMPILED STREQUAL game)
    target_link_libraries(${NAME}_benchmarks PRIVATE played_game)
  endif()
  use_precompiled(${NAME}_benchmarks ${PRECOMPILED})
endfunction()

# Makes FOLDER, and nothing else of the checkout, visible from the include directory ${ROOM_LINKS}/NAME.
function(room_link NAME FOLDER)
  set(link ${ROOM_LINKS}/${NAME}/${FOLDER})
  cmake_path(GET link PARENT_PATH parent)
  file(MAKE_DIRECTORY ${parent})
  file(CREATE_LINK ${CMAKE_SOURCE_DIR}/${FOLDER} ${link} SYMBOLIC)
endfunction()

# The nearest room below that this preset builds; it brings the ones below it along.
function(room_below NAME RESULT)
  set(found "")
  foreach(room IN LISTS ROOMS)
    if(room STREQUAL NAME)
      break()
    endif()
    if(TARGET ${room})
      set(found ${room})
    endif()
  endforeach()
  set(${RESULT} ${found} PARENT_SCOPE)
endfunction()

# Paths are relative to the checkout, so that the names of the folders above it match no pattern.
function(room_files RESULT FOLDER PATTERN)
  file(GLOB_RECURSE files RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${FOLDER}/${PATTERN})
  set(${RESULT} ${files} PARENT_SCOPE)
endfunction()

# The full paths of the .cpp files that lie in a folder named KIND somewhere below FOLDER.
function(room_sources_in RESULT FOLDER KIND)
  room_files(files ${FOLDER} *.cpp)
  list(FILTER files INCLUDE REGEX "/${KIND}/")
  list(TRANSFORM files PREPEND ${CMAKE_SOURCE_DIR}/)
  set(${RESULT} ${files} PARENT_SCOPE)
endfunction()
