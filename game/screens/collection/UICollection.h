#pragma once

#include "game/tables/Type_Affiliation.h"
#include "game/ui/controls/ChoiceButton.h"

/// The collection screen, with a tab for the album of all characters and one for the pictures of the story.
class UICollection : public UIBase {
public:
    enum class TabCollection { Collection, Picture };

    List<Ref<GameObject>> WindowCollection; // by tab

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    void ShowTab(TabCollection tab);
};

class UICollection_Window_Tab : public UIButtonBase {
public:
    UICollection::TabCollection Type = UICollection::TabCollection::Collection;

protected:
    void OnClickImpl() override;
};

/// Limits the album to one affiliation; `None` shows all.
class UICollection_Tab_Filter : public OnOffTab {
public:
    Type_Affiliation Type = Type_Affiliation::None;

    UICollection_Tab_Filter() : OnOffTab(MessageID::Event_Collection_Filter) {}

protected:
    Any GetChoice() const override;
};

class UICollection_Button_Sort : public UIButtonBase {
public:
    Ref<GameObject> Less; // the grades fall
    Ref<GameObject> Greater;

protected:
    void OnClickImpl() override;

private:
    bool _isLess = true;
};
