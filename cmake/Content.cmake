# The packer turns demo/content into what the client reads; see demo/content/README.md.
pkg_check_modules(drawing_packages REQUIRED IMPORTED_TARGET librsvg-2.0 libpng pugixml)

find_files(packing_sources tools/packer/*.cpp)
list(REMOVE_ITEM packing_sources tools/packer/main.cpp)
add_library(packing STATIC ${packing_sources})
target_link_libraries(packing PUBLIC libraries PkgConfig::drawing_packages)
target_precompile_headers(packing PRIVATE cmake/Precompiled.h engine/object/Any.h <boost/json/value.hpp> <regex>)

add_client_program(packer tools/packer/main.cpp)
target_link_libraries(packer PRIVATE packing)

# It runs in every build, and knows by itself what is up to date.
add_custom_target(content ALL
    COMMAND packer demo/content ${PROJECT_BINARY_DIR}/content tools/packer
    WORKING_DIRECTORY ${PROJECT_SOURCE_DIR} COMMENT "Packing the content" VERBATIM)
