#pragma once

#include "game/core/bus/MessageListener.h"

class Animator;
class Button;
class Image;
class Table_Character;

/// Reveals characters one by one, each on a card of its house; a new one first makes a longer entrance. The template
/// "UI/Gacha/Reveal" fills the screen, and stays after the last card until its owner takes it away.
class UICommonGachaCharacterProduction : public MessageListener {
public:
    class CharInfo : public Object {
    public:
        CharInfo(const Ref<Table_Character>& charTable, bool isNew);

        Ref<Table_Character> CharTable;
        bool IsNew; // until its entrance has played
    };

    using IntroduceEndCallback = Callback<void()>;

    // One entry for each house. A card's parent has a `UICommonIntroductionCharacter`.
    List<Ref<Animator>> Animators_New;
    List<Ref<Animator>> Animators_Result;
    List<Ref<Image>> StoryBackground1;
    List<Ref<Image>> StoryBackground2;
    List<String> StoryBackgroundNames;

    Ref<Button> Button_SKip;
    Ref<Button> Button_SkipOld;
    Ref<GameObject> SkipOld;

    /// Calls back once: when the player steps past the last character, or at once if there is none to show.
    void Set(const List<Ref<CharInfo>>& listChar, const IntroduceEndCallback& callback, bool IsGacha);

    /// To the next character. An entrance cannot be skipped.
    void OnClickSkip();

    /// Past all that are not new.
    void OnClickSkipOld();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    void ShowCurrent();
    void HideCards();
    void OfferSkipOld();

    Ref<Animator> _curAni; // none after the last character
    IntroduceEndCallback _callback;
    int _curIndex = 0;
    List<Ref<CharInfo>> _listChar;
    bool _isGacha = false;
    bool _isInit = false; // `SkipOld` has had its turn
};
