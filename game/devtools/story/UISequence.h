#pragma once

#include "engine/scene/Component.h"
#include "game/screens/story/Conversation.h"

class Button;
class Dropdown;
class TextInput;
class Toggle;

/// The form for one step: empty for a new one, or filled from the one that is selected. It hands the store a new
/// record, and is emptied by every change there.
class UISequence : public Component {
public:
    Ref<GameObject> Create;
    Ref<GameObject> Modify;
    Ref<GameObject> Remove;
    Ref<Button> ClearButton;
    Ref<Button> CreateButton;
    Ref<Button> RemoveButton;
    Ref<Button> ModifyButton;
    Ref<TextInput> InputID;
    Ref<Toggle> SkipToggle;
    Ref<Dropdown> ObjectNameDrop; // these two start without options, so that an index is an enum's value
    Ref<Dropdown> DropProdKinds;
    Ref<Dropdown> DropProd;
    Ref<Dropdown> DropScript;
    Ref<TextInput> InputResourcesTexture; // the kind and the target choose which of three controls names the resource
    Ref<TextInput> InputEmotion;
    Ref<Dropdown> DropResourcesBackground;
    Ref<Dropdown> DropResoucesSound;
    Ref<TextInput> InputValue;

    void SetSelectSequence(const Ref<Conversation_Sequence>& seq);
    void InitInfo();
    void SetProdKeyDropList();

    void OnChangeProdKinds(int index);
    void OnChangeTarget(int index);
    void OnClickClrear();
    void OnClickCreate();
    void OnClickModify();
    void OnClickRemove();

protected:
    void OnFirstFrame() override;

private:
    void SetTypeList();
    void SetObjectListDown();
    void SetProductionKindsListDown();
    void SetScriptListDown();
    void SetSoundListDown();
    void SetBackgroundDropList();

    void ShowActions(bool editing);
    void ShowResourceControl();
    bool NamesSound() const;
    bool NamesBackground() const;
    /// None while the number cannot be read.
    Ref<Conversation_Sequence> ReadForm() const;

    Ref<Conversation_Sequence> _selectedSeq;
    Map<ProductionTag, List<String>> _prodKeyTypeList;
};
