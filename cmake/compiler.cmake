# How our own code is compiled and linked.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY "${PROJECT_BINARY_DIR}") # all programs in one folder, including the tests

add_compile_options(-Wall -Wextra -Wpedantic -Wshadow -Werror
    -Wno-missing-designated-field-initializers # initialisers may leave out fields that have defaults
    -Wno-invalid-offsetof)                     # safe, since no reflected class has a virtual base

set(CMAKE_PCH_PROLOGUE "") # CMake's default would hide all warnings from precompiled headers

# The same seed and input must lead to the same match, bit for bit, so the compiler may not fuse floating-point
# operations.
add_compile_options(-fno-math-errno -ffp-contract=off)

# Names of files are relative to the project in asserts, logs and the debugger, wherever it was built.
add_compile_options("-ffile-prefix-map=${PROJECT_SOURCE_DIR}/=" -fdebug-compilation-dir=.)

# Unused code and libraries are left out, so that the programs are small and start fast.
add_compile_options(-ffunction-sections -fdata-sections)
add_link_options(-fuse-ld=lld -Wl,--gc-sections -Wl,--as-needed -Wl,-O1 -Wl,--hash-style=gnu)

# Asserts stay on in both builds: they find our mistakes, and cost next to nothing.
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -g1")
set(CMAKE_CXX_FLAGS_SANITIZED
    "-O1 -g1 -fno-omit-frame-pointer -fsanitize=address,undefined -fno-sanitize-recover=all -D_GLIBCXX_ASSERTIONS -DDEBUG_BUILD")

if(NOT DEFINED ccache) # only once, since a different result would recompile everything
    find_program(ccache ccache)
endif()
if(ccache)
    # What ccache needs to reuse results that were compiled with a precompiled header.
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_SLOPPINESS=pch_defines,time_macros "${ccache}")
    add_compile_options("SHELL:-Xclang -fno-pch-timestamp")
endif()
