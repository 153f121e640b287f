set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
if(NOT CMAKE_BUILD_TYPE)
    add_compile_options(-O2 -gline-tables-only)
    set(quick_to_compile -O0) # for code of which there is much, and whose speed nobody feels
elseif(CMAKE_BUILD_TYPE STREQUAL Debug)
    # Else Clang describes many a class only where it is made, which for components is the registration, built with -g0.
    add_compile_options(-fstandalone-debug)
endif()

# Numbers behave the same on every machine: integers wrap, and floats take single steps in the written order.
add_compile_options(-fwrapv -ffp-contract=off)
add_compile_options(-Wall -Wextra -Werror -Wno-unused-parameter -Wno-missing-field-initializers)
add_compile_options(-Wno-deprecated-declarations) # Clang 19 finds one inside this standard library's stable_sort
add_link_options(-fuse-ld=lld-19)

# For `./test sanitize` and `./test fuzz`. Calls by name go through one function type for all methods that pass their
# arguments alike.
set(sanitizers -fsanitize=address,undefined -fno-sanitize=function -fno-sanitize-recover=all)
if(SANITIZE)
    add_compile_options(${sanitizers})
    add_link_options(${sanitizers})
    set(unsanitized -fno-sanitize=all) # for what works inside the compiler
endif()
set(generated_folder ${PROJECT_BINARY_DIR}/generated)
include_directories(${PROJECT_SOURCE_DIR} ${generated_folder})

# ccache works beside a precompiled header only with this sloppiness and without the header's time stamp. It judges the
# plugin by its content, or every game object would miss whenever that is built anew. And it goes by what the headers
# hold, not by what the preprocessor leaves of it, since Clang takes no precompiled header whose parts had other sizes.
add_compile_options("SHELL:-Xclang -fno-pch-timestamp")
find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_COMPILERCHECK=content
        CCACHE_DEPEND=1 ${CCACHE})
endif()
