set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

find_program(CCACHE ccache)
if(CCACHE)
  # Without these the cache finds nothing beside a precompiled header, or in another folder.
  set(CMAKE_CXX_COMPILER_LAUNCHER /usr/bin/env
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
      CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 CCACHE_MAXSIZE=20G ${CCACHE})
endif()

set(COMMON_FLAGS "-Wall -Wextra -Wno-unused-parameter -Wno-missing-field-initializers -Wno-deprecated-declarations -Werror \
-fno-strict-aliasing -ffp-contract=off -DGLM_FORCE_LEFT_HANDED -Xclang -fno-pch-timestamp")
add_compile_options("SHELL:${COMMON_FLAGS}")
add_link_options(-fuse-ld=lld)

# Sanitizers with light optimisation: tests should find faults and still be quick.
set(CMAKE_CXX_FLAGS_TEST "-O1 -gline-tables-only -fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer")
set(CMAKE_C_FLAGS_TEST "${CMAKE_CXX_FLAGS_TEST}")
set(CMAKE_EXE_LINKER_FLAGS_TEST "-fsanitize=address,undefined")
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -DNDEBUG")

if(VELMORA_DEVELOPER)
  add_compile_definitions(VELMORA_DEVELOPER=1)
endif()
