#pragma once

#include "game/core/bus/MessageListener.h"

class Button;
class Skeleton;
class TrackEntry;
class UIGacha;

/// The production between a draw and its reveal. Each drawn character lights one of the skeleton's ten lines in the
/// colour of its grade, and the best of them decides how it all begins and ends.
class Gacha : public MessageListener {
public:
    using callbackEndProduction = Callback<void()>;

    static constexpr int LineCount = 10;
    static constexpr int TopGrade = 4; // and above

    Ref<GameObject> Effect_Start;
    // By the grade of the best line.
    Ref<GameObject> Effect_End_1;
    Ref<GameObject> Effect_End_2;
    Ref<GameObject> Effect_End_3;
    Ref<Button> Button_Skip;
    Ref<GameObject> Skip;

    void SetChildrenInfo(const Ref<Button>& skip, const Ref<GameObject>& skipObj);

    /// Calls back once, at the end or on a skip. Without characters nothing happens.
    void PlayProduction(const List<int>& listHeros, const callbackEndProduction& callback);
    void OnClickSkip();
    void OnEndProduction(const Ref<TrackEntry>& entry);

private:
    void LightLines(const List<int>& listHeros);
    void ShowEffect(const Ref<GameObject>& effect);
    void End();

    Ref<Skeleton> _skel_Gacha;
    bool _isMulty = false;
    callbackEndProduction _callback;
    int _maxGrade = 0;
};

/// Makes the production for the gacha's window.
class UIGacha_Production : public MessageListener {
public:
    Ref<UIGacha> Window;
    Ref<GameObject> Skip;
    Ref<Button> ButtonSkip;

protected:
    void AwakeImpl() override;
};
