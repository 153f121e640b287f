#pragma once

#include "engine/object/Map.h"
#include "game/ui/controls/ChoiceButton.h"

class Data_Affiliation_Rune;
class Label;
class UIWorkshopAffiliation_AutoStudy_Button_Number;

/// The popup that studies one rune again and again, a second apart and without the presentation of each outcome. The
/// input is locked meanwhile. What the player cannot pay for, the server refuses, and that ends the run.
class UIWorkshopAffiliation_AutoStudy_Window : public UIBase {
public:
    enum class AutoStudyType {
        Type1, // up to a level
        Type2, // so many times
    };

    static constexpr char ScreenName[] = "UIWorkshop_AutoStudy";
    static constexpr float StudyActionTime = 1;

    Ref<GameObject> AutoStudyWindow; // before the start
    Ref<GameObject> AutoStudyingWindow;
    List<Ref<UIWorkshopAffiliation_AutoStudy_Button_Number>> Numbers;
    Ref<Transform> StudyingBar; // at its full width
    Ref<Label> StudyingRate;
    Ref<Label> Progress;

protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Bind(const Ref<Data_Affiliation_Rune>& rune);
    void ChooseType(AutoStudyType type);
    void StartStudy();
    bool IsFinished() const;
    void SendPacket();
    void FillBar(bool succeeded);
    void SetStudyResult(bool succeeded);
    void EndStudy();
    void CloseWindow();

    Map<AutoStudyType, int> _lastNumber;
    AutoStudyType _selectionType = AutoStudyType::Type1;
    int _selectionNumber = 0;
    Ref<Data_Affiliation_Rune> _selectedRune;
    float _studyingBarWidth = 0;
    int _requestCount = 0;
    bool _closed = false;
};

/// One of the four levels or counts.
class UIWorkshopAffiliation_AutoStudy_Button_Number : public OnOffTab {
public:
    Ref<GameObject> Disable;
    List<Ref<Label>> Numbers;

    UIWorkshopAffiliation_AutoStudy_Button_Number()
        : OnOffTab(MessageID::Event_Workshop_Affiliation_AutoStudy_Click_Number) {}

    void SetNumber(int number);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;
    Any GetChoice() const override;

private:
    int _number = 0;
};

/// One of the two ways to study, named with the number that was last chosen for it.
class UIWorkshopAffiliation_AutoStudy_Button_Upgrade : public OnOffTab {
public:
    UIWorkshopAffiliation_AutoStudy_Window::AutoStudyType Type{};
    List<Ref<Label>> TapNames;

    UIWorkshopAffiliation_AutoStudy_Button_Upgrade()
        : OnOffTab(MessageID::Event_Workshop_Affiliation_AutoStudy_Click_Type) {}

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    Any GetChoice() const override;

private:
    void ShowNumber(int number);
};

class UIWorkshopAffiliation_AutoStudy_Button_Start : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

class UIWorkshopAffiliation_AutoStudy_Button_Close : public UIButtonBase {
protected:
    void OnClickImpl() override;
};
