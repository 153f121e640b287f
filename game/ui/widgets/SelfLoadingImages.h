#pragma once

#include "game/core/GameTypes.h"
#include "game/ui/base/UIBase.h"

// Images whose picture a template gives by name. All but the last work on the image of their own object.

class Image;

/// Gives an image without a picture its icon. One that is missing is tried again whenever the object is shown.
class UIResourceIcon : public Component {
public:
    String IconName;

    void UpdateImage();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;

private:
    bool _loaded = false;
};

/// Hides an image that is meant to have a picture, for as long as it has none.
class UIAssetBundleImage : public Component {
public:
    String BackgroundName;

    void UpdateImage();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
};

/// A background of the story; hidden when that is missing.
class UIAssetBundleStoryImage : public Component {
public:
    String BackgroundName;

protected:
    void OnCreate() override;
};

/// The icon of a currency, a house, a grade or whatever else the table of content resources lists.
class UICommonContentIcon : public UIBase {
public:
    Type_ContentResources ResourceType = Type_ContentResources::Currency;
    int KeyValue = 0;
    Ref<Image> Icon;

protected:
    void AwakeImpl() override;
};
