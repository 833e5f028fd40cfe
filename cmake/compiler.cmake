set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

find_program(CCACHE ccache)
if(CCACHE)
  # Without these the cache finds nothing beside a precompiled header, or in another folder.
  # Huge pages make the compiler a fifth faster, and the depend mode saves running the preprocessor twice.
  set(CMAKE_CXX_COMPILER_LAUNCHER /usr/bin/env GLIBC_TUNABLES=glibc.malloc.hugetlb=1
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
      CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 CCACHE_DEPEND=1
      CCACHE_MAXSIZE=30G ${CCACHE})
endif()

set(COMMON_FLAGS "-Wall -Wextra -Wno-unused-parameter -Wno-missing-field-initializers -Wno-deprecated-declarations -Werror \
-fno-strict-aliasing -ffp-contract=off -DGLM_FORCE_LEFT_HANDED -Xclang -fno-pch-timestamp")
if(NOT VELMORA_DEVELOPER)
  # What only DEV_LOG uses is unused here; the test build still warns of the rest.
  string(APPEND COMMON_FLAGS " -Wno-unused")
endif()
add_compile_options("SHELL:${COMMON_FLAGS}")
add_link_options(-fuse-ld=lld)

set(SANITIZERS -fsanitize=address,undefined)
set(CMAKE_CXX_FLAGS_TEST "-gline-tables-only ${SANITIZERS} -fno-sanitize-recover=undefined -fno-omit-frame-pointer \
-fPIC -fno-semantic-interposition")
set(CMAKE_C_FLAGS_TEST "${CMAKE_CXX_FLAGS_TEST}")
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -DNDEBUG")
set(CMAKE_CXX_FLAGS_DEBUG "-g -fPIC -fno-semantic-interposition")

if(VELMORA_DEVELOPER)
  add_compile_definitions(VELMORA_DEVELOPER=1)
endif()

if(CMAKE_BUILD_TYPE MATCHES "Test|Debug")
  # Shared libraries: an edit relinks one room, and no link needs much memory. No -Bsymbolic, since types are
  # compared by the address of their TypeOf.
  set(BUILD_SHARED_LIBS ON)
  set(CMAKE_LINK_DEPENDS_NO_SHARED ON)
  # A program is not linked again when a room begins to use one of its types, so it offers them all.
  add_link_options(-Wl,--export-dynamic)
endif()

if(CMAKE_BUILD_TYPE STREQUAL Test)
  # With the sanitizers' runtime shared too, a missing function fails the link of its own room (-z defs).
  execute_process(COMMAND ${CMAKE_CXX_COMPILER} -print-file-name=libclang_rt.asan-${CMAKE_SYSTEM_PROCESSOR}.so
    OUTPUT_VARIABLE runtime OUTPUT_STRIP_TRAILING_WHITESPACE)
  cmake_path(GET runtime PARENT_PATH runtime_folder)
  set(CMAKE_EXE_LINKER_FLAGS_TEST "${SANITIZERS} -shared-libsan -Wl,-rpath,${runtime_folder}")
  set(CMAKE_SHARED_LINKER_FLAGS_TEST "${CMAKE_EXE_LINKER_FLAGS_TEST} -Wl,-z,defs")
endif()
