# The members of MessageID come from the list of messages. The file is written only when a name changes, so filling in
# a message's payload types rebuilds nothing.
set(message_list ${PROJECT_SOURCE_DIR}/game/core/bus/messages.txt)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${message_list})

file(STRINGS ${message_list} message_names REGEX "^[A-Z]")
list(TRANSFORM message_names REPLACE ":.*" "")
list(JOIN message_names ",\n" message_names)
file(CONFIGURE OUTPUT ${generated_folder}/MessageNames.inc CONTENT "${message_names},\n")
