# What a room's tests/ folders hold becomes ctest entries whose names begin with the room's:
#   *.cpp           the program ROOM_tests; with many files it runs in shards, ROOM.1, ROOM.2 ...
#   NAME.play.yaml  ROOM.NAME, played by the robot in the real game
#
# The .cpp files in testing/ folders are shared: engine/testing/ holds the main function of every test program, and
# those of the other rooms make up game_testing, which WHOLE_GAME_TESTS link together with the whole game.

set(TEST_FILES_PER_SHARD 3)
set(TEST_TIME_LIMIT 1200)
set(SCRIPT_TIME_LIMIT 900)
set(TEST_LOCALE LC_ALL=C)  # the game speaks the language of the machine, and the tests read English

if(VELMORA_TESTS)
  find_package(GTest REQUIRED)
endif()

function(room_tests NAME FOLDER PRECOMPILED WHOLE_GAME)
  if(NOT VELMORA_TESTS)
    return()
  endif()
  # Builds what the room's entries need.
  add_custom_target(${NAME}_all)

  room_files(scripts ${FOLDER} *.play.yaml)
  list(FILTER scripts INCLUDE REGEX "/tests/[^/]*$")
  foreach(script IN LISTS scripts)
    cmake_path(GET script STEM stem)
    add_test(NAME ${NAME}.${stem} COMMAND velmora --headless --play ${script} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    set_tests_properties(${NAME}.${stem} PROPERTIES TIMEOUT ${SCRIPT_TIME_LIMIT} LABELS script ENVIRONMENT ${TEST_LOCALE})
    add_dependencies(${NAME}_all velmora)
  endforeach()

  if(NOT NAME MATCHES "^(engine|app)$")
    room_sources_in(shared ${FOLDER} testing)
    set_property(GLOBAL APPEND PROPERTY GAME_TESTING_SOURCES ${shared})
  endif()

  room_sources_in(tests ${FOLDER} tests)
  if(NOT tests)
    return()
  endif()
  add_executable(${NAME}_tests ${tests})
  add_dependencies(${NAME}_all ${NAME}_tests)
  target_link_libraries(${NAME}_tests PRIVATE ${NAME} engine_testing)
  if(WHOLE_GAME)
    target_link_libraries(${NAME}_tests PRIVATE game_testing)
  endif()
  if(PRECOMPILED STREQUAL game)
    use_precompiled(${NAME}_tests game_tests)
  else()
    use_precompiled(${NAME}_tests standard_tests)
  endif()

  list(LENGTH tests count)
  math(EXPR shards "(${count} + ${TEST_FILES_PER_SHARD} - 1) / ${TEST_FILES_PER_SHARD}")
  foreach(shard RANGE 1 ${shards})
    set(entry ${NAME})
    if(shards GREATER 1)
      set(entry ${NAME}.${shard})
    endif()
    math(EXPR index "${shard} - 1")
    add_test(NAME ${entry} COMMAND ${NAME}_tests --gtest_brief=1 WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    set_tests_properties(${entry} PROPERTIES TIMEOUT ${TEST_TIME_LIMIT}
      ENVIRONMENT "GTEST_TOTAL_SHARDS=${shards};GTEST_SHARD_INDEX=${index};${TEST_LOCALE}")
  endforeach()
endfunction()

# A static library that brings GoogleTest along, so that each test program has one copy of it.
function(testing_library NAME PRECOMPILED SOURCES)
  add_library(${NAME} STATIC ${SOURCES})
  target_link_libraries(${NAME} PUBLIC ${ARGN} GTest::gmock GTest::gtest)
  use_precompiled(${NAME} ${PRECOMPILED})
endfunction()
