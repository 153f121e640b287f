# The two programs that give the game its run-time types and its replaceable methods.

set(llvm /usr/lib/llvm-19)
add_library(clang_headers INTERFACE)
target_include_directories(clang_headers SYSTEM INTERFACE ${llvm}/include)
# They spend their time inside Clang; their build is what counts.
target_compile_options(clang_headers INTERFACE -O0 -g0 ${unsanitized})
target_link_options(clang_headers INTERFACE ${unsanitized})

find_files(scanner_sources tools/scanner/*.cpp)
add_executable(scanner ${scanner_sources})
target_compile_definitions(scanner PRIVATE CLANG_RESOURCE_DIR="${llvm}/lib/clang/19")
target_link_libraries(scanner PRIVATE clang_headers ${llvm}/lib/libclang-cpp.so ${llvm}/lib/libLLVM.so fmt)

add_library(replaceable MODULE tools/plugin/Replaceable.cpp)
target_link_libraries(replaceable PRIVATE clang_headers)
set(plugin_file ${PROJECT_BINARY_DIR}/libreplaceable.so)

# A dependency on a library holds back only the linking; one on a custom target holds back the compiling too.
add_custom_target(plugin DEPENDS replaceable)

# Registers the types of the given headers; `result` gets the generated source files.
function(scan_types result)
    set(folder ${PROJECT_BINARY_DIR}/registration)
    set(files)
    foreach(header ${ARGN})
        cmake_path(GET header PARENT_PATH name)
        string(REPLACE "/" "_" name ${name})
        list(APPEND files ${folder}/${name}.cpp)
    endforeach()
    list(REMOVE_DUPLICATES files)
    list(TRANSFORM packages_INCLUDE_DIRS PREPEND -isystem OUTPUT_VARIABLE includes)

    # The scanner leaves a file alone when its text stays the same, and Ninja then skips what follows from it.
    add_custom_command(OUTPUT ${files}
        COMMAND scanner ${PROJECT_SOURCE_DIR} ${folder} ${ARGN} -- ${includes} -I${generated_folder}
        DEPENDS scanner ${ARGN} ${client_headers} ${generated_folder}/MessageNames.inc
        COMMENT "Scanning headers for ${result}" VERBATIM)
    set_source_files_properties(${files} PROPERTIES COMPILE_OPTIONS "-fno-access-control;-g0")
    set(${result} ${files} PARENT_SCOPE)
endfunction()

# Room for a call at every entry, and for a pointer before it; see engine/types/EntryCode.h.
set(entry_flags -fpatchable-function-entry=13,8 -falign-functions=16)

# For all code that includes the game's headers, since the linker keeps any one copy of a template's method.
function(compile_as_game target)
    add_dependencies(${target} plugin)
    get_target_property(sources ${target} SOURCES)
    set_property(SOURCE ${sources} APPEND PROPERTY OBJECT_DEPENDS ${plugin_file})
    target_link_libraries(${target} PRIVATE libraries)
    target_compile_options(${target} PRIVATE ${entry_flags} -fplugin=${plugin_file}
        -fplugin-arg-replaceable-${PROJECT_SOURCE_DIR}/game -fplugin-arg-replaceable-${PROJECT_SOURCE_DIR}/tests)
endfunction()
