#pragma once

#include "engine/object/Map.h"
#include "game/ui/base/PendingRequest.h"
#include "game/ui/base/UIBase.h"

class UIRecruitLatestListSlot_Info;

/// Marks the production screen.
class UIRecruit : public Component {};

/// The controller of the production screen, which shows either the slots or, for an empty one, the choice of
/// materials. It keeps that choice and sends it; the widgets learn it from its messages. Nobody keeps the mode: each
/// part follows the two messages that switch it.
class UIRecruitWindow : public UIBase {
public:
    enum class MaterialType { None, Affiliation, Material };

    // How much a production takes of one material of that kind.
    static int GetLeast(MaterialType type);
    static int GetMost(MaterialType type);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;
    void OnDisable() override;

private:
    void ForgetMaterials();
    void Select(MaterialType type, int itemID);
    bool IsEditing() const;

    /// Binds the number input to the selected item.
    void SendSelectedCount();
    void CloseNumberInput();
    void SetCurrentMaterialCount(int count);
    bool IsChoiceComplete() const;

    void RandomMaterialValue();
    void SetMaterialValue(const Ref<UIRecruitLatestListSlot_Info>& info);

    /// Selects each of these base materials and then the affiliation's, as a player would.
    void SelectAll(const Map<int, int>& materials);

    void Produce();
    void ShowHistory();

    int _affiliationID = 0;
    int _affiliationCount = 0;
    Map<int, int> _selectedMaterials; // amounts by item
    int _currentProductionSlot = 0;
    int _itemID = 0; // the one that the number input edits
    MaterialType _currentMaterialType = MaterialType::None;
    Ref<PendingRequest> _request = New<PendingRequest>();
};
