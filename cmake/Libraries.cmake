# Every library is a Debian package; tools/setup.sh installs them.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(Boost 1.81 CONFIG REQUIRED COMPONENTS json)
pkg_check_modules(packages REQUIRED IMPORTED_TARGET
    fmt sdl2 SDL2_image pangocairo fontconfig openal sndfile libcurl libcrypto libssl libzip lua5.4-c++ gumbo)

add_library(libraries INTERFACE)
target_link_libraries(libraries INTERFACE PkgConfig::packages litehtml imgui stb pugixml Boost::json Threads::Threads ${CMAKE_DL_LIBS})
