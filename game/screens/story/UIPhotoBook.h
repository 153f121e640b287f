#pragma once

#include "game/ui/base/UIBase.h"

/// The collection's page for the pictures of the story.
class UIPhotoBook : public UIBase {
public:
    /// The page is switched off when its screen is handed the player's data.
    void SetUserInfo(const Ref<Data_User>& userData);
};
