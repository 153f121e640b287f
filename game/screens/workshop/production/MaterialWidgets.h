#pragma once

#include "game/tables/Type_Affiliation.h"
#include "game/ui/controls/UIButtonBase.h"

// What shows the materials of a production. None of them keeps the choice: an amount that is announced belongs to the
// item that was selected last.

class Image;
class Label;
class UICommonRewardSlot;

/// A place in the recipe.
class UIRecruit_RecipeSlot : public UIButtonBase {
public:
    Ref<GameObject> Empty;      // while the slots are shown; it takes no taps then
    Ref<GameObject> Production; // nothing is chosen yet
    Ref<GameObject> Added;
    Ref<Label> Count;
    Ref<GameObject> Selection;

protected:
    void AddMessageListener() override;
    void ShowLook(const Ref<GameObject>& look);

    int _itemID = 0;
};

class UIRecruit_MaterialSlot : public UIRecruit_RecipeSlot {
public:
    enum class Material { Material_Type1, Material_Type2, Material_Type3 };

    Material MaterialType = Material::Material_Type1;
    List<Ref<Image>> Icons;

protected:
    void AwakeImpl() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;
};

class UIRecruit_AffiliationSlot : public UIRecruit_RecipeSlot {
public:
    Ref<Image> Icon;

protected:
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    void Select(int itemID);
};

/// One affiliation's material in the picker, with what would be left of it.
class UIRecruitMaterialInfo_Affiliation : public UIButtonBase {
public:
    Vector3 SelectionPosition; // of `Window`
    Ref<Transform> Window;
    Type_Affiliation Affiliation = Type_Affiliation::None;
    Ref<Image> Icon;
    Ref<Label> Count;
    Ref<GameObject> Selection;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
    void OnClickImpl() override;

private:
    void SetSelected(bool selected);
    void UpdateCount();

    int _itemID = 0;
    int _selectedCount = 0;
};

/// The base material that is being edited, with what would be left of it.
class UIRecruitMaterialInfo_Material : public UIBase {
public:
    Ref<UICommonRewardSlot> ItemSlot;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void UpdateCount();

    int _itemID = 0;
    int _selectedCount = 0;
};
