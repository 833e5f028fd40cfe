# use_precompiled(TARGET KIND): compiles the target's sources with a precompiled header.
#
#   standard        the standard library
#   optimized       the same; the test preset compiles these files with -O1 and all others with -O0
#   game            also the headers of engine/ and core/ that nearly every file of the game includes
#   standard_tests  standard with GoogleTest
#   game_tests      game with GoogleTest
#
# CMake's own precompiled headers name the build folder in every command, which keeps checkouts from sharing a
# compiler cache; the paths here are relative.

set(ROOM_LINKS ${CMAKE_BINARY_DIR}/rooms)

function(optimization_of KIND RESULT)
  set(${RESULT} "" PARENT_SCOPE)
  if(KIND STREQUAL optimized AND CMAKE_BUILD_TYPE STREQUAL Test)
    set(${RESULT} -O1 PARENT_SCOPE)
  endif()
endfunction()

function(add_precompiled KIND HEADER)
  string(TOUPPER "${CMAKE_BUILD_TYPE}" type)
  separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}} ${COMMON_FLAGS}")
  optimization_of(${KIND} optimization)
  list(APPEND flags ${optimization} ${ARGN} -std=c++20 -I${ROOM_LINKS}/engine -I${ROOM_LINKS}/core)
  if(VELMORA_DEVELOPER)
    list(APPEND flags -DVELMORA_DEVELOPER=1)
  endif()
  set(compile ${CMAKE_CXX_COMPILER} ${flags} -x c++-header ${CMAKE_SOURCE_DIR}/cmake/${HEADER})
  set(output ${CMAKE_BINARY_DIR}/precompiled/${KIND}.pch)
  # The cache looks at the .sum file in place of the precompiled header, whose bytes differ between checkouts.
  add_custom_command(OUTPUT ${output}
    COMMAND ${compile} -E -P -dD -fmacro-prefix-map=${CMAKE_SOURCE_DIR}= -o ${output}.text
    COMMAND sha256sum < ${output}.text > ${output}.sum
    COMMAND ${compile} -fpch-instantiate-templates -MD -MF ${output}.d -o ${output}
    DEPFILE ${output}.d COMMENT "Precompiling ${KIND}" VERBATIM)
  add_custom_target(precompiled_${KIND} DEPENDS ${output})
endfunction()

file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/precompiled)
add_precompiled(standard standard.h)
add_precompiled(optimized standard.h)
add_precompiled(game game.h)
add_precompiled(standard_tests standard_tests.h -DGTEST_HAS_PTHREAD=1)
add_precompiled(game_tests game_tests.h -DGTEST_HAS_PTHREAD=1)

function(use_precompiled TARGET_NAME KIND)
  optimization_of(${KIND} optimization)
  add_dependencies(${TARGET_NAME} precompiled_${KIND})
  target_compile_options(${TARGET_NAME} PRIVATE ${optimization} "SHELL:-Xclang -include-pch -Xclang precompiled/${KIND}.pch")
  get_target_property(sources ${TARGET_NAME} SOURCES)
  set_source_files_properties(${sources} PROPERTIES OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/precompiled/${KIND}.pch)
endfunction()
