#include "game/content/patch/CDNDeployVerList.h"

#include "engine/types/Json.h"

String CDNVerionItem::ToString() const {
    return Json::Write(this);
}
