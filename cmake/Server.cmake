# The programs on Node.js: the stand-in game server, and the desktop end of the remote tool.
foreach(program server inspector)
    set(folder ${PROJECT_SOURCE_DIR}/demo/${program})
    add_custom_command(OUTPUT ${folder}/node_modules/.package-lock.json DEPENDS ${folder}/package-lock.json
        COMMAND npm ci --prefer-offline --ignore-scripts --no-audit --no-fund --loglevel=error
        WORKING_DIRECTORY ${folder} COMMENT "Installing the ${program}'s packages" VERBATIM)
    add_custom_target(${program} ALL DEPENDS ${folder}/node_modules/.package-lock.json)
endforeach()
add_dependencies(client_tests server inspector)
add_dependencies(client_bench server)

find_files(server_tests demo/server/tests/*.test.js)
foreach(file ${server_tests})
    get_filename_component(name ${file} NAME_WE)
    add_test(NAME Server.${name} COMMAND node --test ${file} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
    set_tests_properties(Server.${name} PROPERTIES TIMEOUT 120)
endforeach()
