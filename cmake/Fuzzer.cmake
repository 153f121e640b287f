# For `./test fuzz`: the patch runtime under libFuzzer and the sanitizers. It is built with no more of the engine than
# it needs, so that a made-up patch finds nothing to call that reaches files, the network or the screen.
find_files(fuzzed_sources game/hotpatch/*.cpp engine/object/*.cpp engine/task/*.cpp engine/types/*.cpp)
list(FILTER fuzzed_sources EXCLUDE REGEX "/Json")
set(fuzzed_registration ${client_registration} ${fixture_registration})
list(FILTER fuzzed_registration INCLUDE REGEX "(game_hotpatch[^/]*|/engine_object|/engine_task)\\.cpp$")

add_executable(patch_fuzzer EXCLUDE_FROM_ALL ${fuzzed_sources} ${fuzzed_registration}
    engine/files/DraftFile.cpp engine/files/Files.cpp engine/text/DateTime.cpp engine/text/Format.cpp
    engine/text/Strings.cpp tests/fuzz/PatchFuzzer.cpp tests/game/hotpatch/fixtures/Forge.cpp
    tests/support/PatchTrial.cpp tests/support/PatchWriter.cpp)
target_link_libraries(patch_fuzzer PRIVATE libraries)
target_precompile_headers(patch_fuzzer PRIVATE cmake/Precompiled.h)
add_dependencies(patch_fuzzer plugin)

list(PREPEND sanitizers -fsanitize=fuzzer)
target_compile_options(patch_fuzzer PRIVATE ${sanitizers} -O1 ${entry_flags}
    -fplugin=${plugin_file} -fplugin-arg-replaceable-${PROJECT_SOURCE_DIR}/tests)
target_link_options(patch_fuzzer PRIVATE ${sanitizers})

# And the remote tool's frames, MessagePack and calls, without any of its handlers.
find_files(wire_sources game/devtools/remote/wire/*.cpp engine/object/*.cpp engine/task/*.cpp engine/types/*.cpp)
list(FILTER wire_sources EXCLUDE REGEX "/Json")
set(wire_registration ${client_registration})
list(FILTER wire_registration INCLUDE REGEX "(remote_wire|/engine_object|/engine_task)\\.cpp$")

add_executable(remote_fuzzer EXCLUDE_FROM_ALL ${wire_sources} ${wire_registration}
    engine/net/Tcp.cpp engine/text/Strings.cpp tests/fuzz/RemoteFuzzer.cpp)
target_link_libraries(remote_fuzzer PRIVATE libraries)
target_precompile_headers(remote_fuzzer PRIVATE cmake/Precompiled.h)
target_compile_options(remote_fuzzer PRIVATE ${sanitizers} -O0) # it is built more often than it is run for long
target_link_options(remote_fuzzer PRIVATE ${sanitizers})
