# The stand-in game server; see demo/server/README.md.
set(server_folder ${PROJECT_SOURCE_DIR}/demo/server)
set(server_installed ${server_folder}/node_modules/.package-lock.json)

add_custom_command(OUTPUT ${server_installed} DEPENDS ${server_folder}/package-lock.json
    COMMAND npm ci --prefer-offline --ignore-scripts --no-audit --no-fund --loglevel=error
    WORKING_DIRECTORY ${server_folder} COMMENT "Installing the server's packages" VERBATIM)
add_custom_target(server ALL DEPENDS ${server_installed})
add_dependencies(client_tests server)
add_dependencies(client_bench server)

find_files(server_tests demo/server/tests/*.test.js)
foreach(file ${server_tests})
    get_filename_component(name ${file} NAME_WE)
    add_test(NAME Server.${name} COMMAND node --test ${file} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
    set_tests_properties(Server.${name} PROPERTIES TIMEOUT 120)
endforeach()
