#pragma once

// The player's standing, on the lobby's buttons for the two arenas. Nothing shows until there is a grade.

#include "game/ui/base/UIBase.h"

class Image;
class Label;

class UILobbyArenaButtonInfo : public UIBase {
public:
    Ref<Image> GradeIcon;
    Ref<Label> GradePoint;

protected:
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
};

class UILobby3vs3ArenaButtonInfo : public UIBase {
public:
    Ref<Image> GradeIcon;

protected:
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
};
