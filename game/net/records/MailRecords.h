#pragma once

#include "engine/object/String.h"
#include "game/net/records/ItemInfo.h"

namespace Network {

class GiftInfo : public Object {
public:
    String _id = "";
    String subject = "";
    String content = "";
    List<Ref<RewardInfo>> rewards;
    int expires = 0; // seconds left
};

class NoticeInfo : public Object {
public:
    String _id = "";
    String category = ""; // "notice" or "event"
    int order = 0;
    bool popup = false;
    String subject = "";
    String subject2 = "";
    String content_url = "";
    String image_url = ""; // with one, the notice is a banner of the lobby
    int game_link = 0;     // a Type_Navigation
};

} // namespace Network
