# The target all_headers compiles one file that includes every header. The namespace is flat, and this is where two
# things of one name meet before somebody needs both.

set(headers "")
foreach(room IN LISTS ROOMS)
  room_files(found ${room} *.h)
  list(APPEND headers ${found})
endforeach()
list(FILTER headers EXCLUDE REGEX "/(tests|benchmarks|tools)/|\\.extension\\.h$")
get_property(generated GLOBAL PROPERTY SCHEMA_HEADERS)
list(APPEND headers ${generated})
list(TRANSFORM headers REPLACE "(.+)" "#include \"\\1\"\n")
list(JOIN headers "" text)
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/all_headers.cpp CONTENT "${text}")

add_library(all_headers OBJECT EXCLUDE_FROM_ALL ${CMAKE_BINARY_DIR}/all_headers.cpp)
target_link_libraries(all_headers PRIVATE game_testing spare)
use_precompiled(all_headers game_tests)
