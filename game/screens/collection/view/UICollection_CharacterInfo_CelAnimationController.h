#pragma once

#include "game/battle/presentation/CelFilm.h"
#include "game/screens/collection/view/CollectionView.h"

/// Offers the clip of a character from grade 4 on that has one, and plays it if the character is owned.
class UICollection_CharacterInfo_Button_PlayCelAni : public CollectionButton {
public:
    Ref<GameObject> Window;
    Ref<GameObject> Dim;

protected:
    void OnCharacter() override;
    void OnClickImpl() override;

private:
    String _videoFile = "";
};

/// Plays one clip at a time over the whole screen, with the input locked.
class UICollection_CharacterInfo_CelAnimationController : public CelFilm {
protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnEnded() override;
};
