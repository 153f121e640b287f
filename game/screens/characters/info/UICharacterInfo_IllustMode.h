#pragma once

#include "game/ui/base/UIBase.h"

class Image;

/// A character's full illustration. The template's gesture scales it; this keeps the scale within bounds.
class UICharacterInfo_IllustMode : public UIBase {
public:
    static constexpr float MaxScale = 2;
    static constexpr float MinScale = 0.3f;
    static constexpr float FirstScale = 0.5f;

    Ref<Image> Illust;
    Ref<Image> Face; // laid over it

protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnLateFrame() override;

private:
    void SetScale(float scale);
};
