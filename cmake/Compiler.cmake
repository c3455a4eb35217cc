# Language, warnings, the three build types, and the tools that keep builds fast.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${PROJECT_BINARY_DIR}/bin)
set(CMAKE_LIBRARY_OUTPUT_DIRECTORY ${PROJECT_BINARY_DIR}/lib)
# A copy of a build folder starts too.
set(CMAKE_BUILD_RPATH_USE_ORIGIN ON)

set(CMAKE_CXX_FLAGS_RELEASE "-O2 -DNDEBUG")
set(CMAKE_CXX_FLAGS_QUICK "-O0 -g")
set(CMAKE_CXX_FLAGS_SANITIZE
    "-Og -g1 -fno-omit-frame-pointer -fsanitize=address,undefined,float-cast-overflow -fno-sanitize-recover=all")
# The checks' tables hold millions of pointers, which a relocatable program would patch at the start of every test.
set(CMAKE_EXE_LINKER_FLAGS_SANITIZE -no-pie)

# Same seed, same game: no fused multiply-add.
add_compile_options(-ffp-contract=off)
add_compile_options(-Wall -Wextra -Wno-missing-field-initializers)

# A release compiles a dozen files of a folder at a time, which halves the work. So a name in an unnamed namespace must be
# the only one of its kind in its folder. The other builds find the file that only its neighbours keep whole. The batches
# are our own: CMake's name each file by its whole path, so that ccache could not serve another checkout.
set(TESSARINE_BATCHES ${CMAKE_UNITY_BUILD})
set(CMAKE_UNITY_BUILD OFF)
if(TESSARINE_BATCHES)
    # The compiler takes a file that is included for a header, whose unnamed namespaces would be a mistake.
    add_compile_options(-Wno-subobject-linkage)
endif()

# A library is compiled without waiting for those that it is linked with.
set(CMAKE_OPTIMIZE_DEPENDENCIES ON)

option(TESSARINE_WARNINGS_AS_ERRORS "Fail the build on any warning" $ENV{TESSARINE_WARNINGS_AS_ERRORS})
if(TESSARINE_WARNINGS_AS_ERRORS)
    add_compile_options(-Werror)
endif()

find_program(CCACHE ccache)
if(CCACHE)
    # Paths are hashed relative to the checkout, so that several checkouts share one cache.
    # Preprocessing each file, and hashing the precompiled header anew for it, would add half to a cold build.
    # Failed tests and the debugger name files from the checkout's root, since the objects may come from another one.
    add_compile_options(-ffile-prefix-map=${PROJECT_SOURCE_DIR}/=)
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${PROJECT_SOURCE_DIR} CCACHE_NOHASHDIR=1
        CCACHE_DEPEND=1 CCACHE_INODECACHE=1
        CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()

find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()

# Thin archives point at the object files instead of copying them.
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcT <TARGET> <LINK_FLAGS> <OBJECTS>")
set(CMAKE_CXX_ARCHIVE_APPEND "<CMAKE_AR> qT <TARGET> <LINK_FLAGS> <OBJECTS>")
