#pragma once

#include "engine/object/Ref.h"
#include "engine/object/String.h"

namespace Network {

/// Who the player is to the game server.
class AccountInfo : public Object {
public:
    String account_id = "";
    String account_type = "";
    String user_id = "";
    String credential = "";
    int code = 0;        // 0: success
    int status = 0;      // of the account platform; -1011 with the code 1003 is a ban
    String message = ""; // for a ban, its end in seconds
};

} // namespace Network
