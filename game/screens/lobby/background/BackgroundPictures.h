#pragma once

// The objects of a background that show a picture.

#include "game/screens/lobby/background/LobbyBackgroundObjectBase.h"

class SpriteRenderer;

/// Its first child shows the picture for the part of the day; the second holds the old one during a change.
class LobbyBackgroundObjectPicture : public LobbyBackgroundObjectBase {
public:
    /// Without it the old picture stays whole until the new one is.
    bool CrossFade = false;

protected:
    void OnCreate() override;
    void SetImpl(Type_LobbyDay day) override;
    void ChangeDayImpl(Type_LobbyDay changeDay, float changeDuration) override;

    /// Empty for no picture.
    virtual String GetImageName(Type_LobbyDay day) const = 0;

private:
    void StopFades();

    Ref<SpriteRenderer> _renderer1;
    Ref<SpriteRenderer> _renderer2;
    float _alpha = 1;
};

class LobbyBackgroundObjectSprite : public LobbyBackgroundObjectPicture {
public:
    List<String> ImageNameList; // from dawn to night

protected:
    String GetImageName(Type_LobbyDay day) const override;
};

/// Takes one of its poses by chance. It is seen only in the afternoon and at night.
class LobbyBackgroundObjectCat : public LobbyBackgroundObjectPicture {
public:
    List<String> AfternoonImageNameList;
    List<String> NightImageNameList; // the same poses

protected:
    void SetImpl(Type_LobbyDay day) override;
    String GetImageName(Type_LobbyDay day) const override;

private:
    int _currentIndex = 0;
};

/// Gives the sprite renderer of its object the river's surface, once.
class LobbyBackgroundObjectReflection : public LobbyBackgroundObjectBase {
protected:
    void SetImpl(Type_LobbyDay day) override;
    void ChangeDayImpl(Type_LobbyDay changeDay, float changeDuration) override;

private:
    bool _init = false;
};
