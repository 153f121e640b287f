#pragma once

#include "engine/object/Map.h"
#include "game/content/Data_Character_Fx.h"
#include "game/core/bus/MessageListener.h"

class BattleCharacterController;
class BattleCharacterSpine;
class BattleEffectController;
class Bone;
class CharacterCondition_Base;
class Fx_Base;
class Msg_BattleFX;
class Skeleton;
class TrackEntry;

/// Shows the effects that a figure's file in "Data/Fx" puts on its animations and conditions.
class BattleCharacterCharacterFx : public MessageListener {
public:
    using Row = Data_Character_Fx::FxInfo;

    /// An effect that waits for its frame.
    class ReadyFxInfo : public Object {
    public:
        int TrackNumber = 0;
        Ref<Row> FxInfo;

        ReadyFxInfo(int trackNumber, const Ref<TrackEntry>& track, const Ref<Row>& fxInfo);
        bool CheckPlay() const;

    private:
        Ref<TrackEntry> _track;
    };

    /// An effect that is showing.
    class PlayFxInfo : public Object {
    public:
        String AnimationName = "";
        int TrackNumber = 0;
        bool IsDestroy = false;
        bool IsLoop = false;
        Ref<Row> FxInfo;

        /// The effect's holder follows `bone`, if there is one: in place, or with `allBone` in turn and scale too.
        PlayFxInfo(const String& animationName, int trackNumber, const Ref<Row>& fxInfo,
                   const Ref<BattleEffectController>& effectController, const Ref<Fx_Base>& characterFx,
                   const Ref<Bone>& bone, bool allBone);

        void SetTransformInfo(const Ref<Row>& fxInfo);
        void Update(const Ref<Transform>& fixCamera);
        void RemoveBone();
        void Remove();

    private:
        /// False once the pool has taken the effect back, perhaps for somebody else.
        bool OwnsEffect() const;
        void FollowBone();

        Ref<BattleEffectController> _effectController;
        Ref<Transform> _parent;
        Ref<Bone> _bone;
        Ref<Fx_Base> _characterFx;
        float _destroyCheck = 0;
        float _destroyTime = 0;
        bool _allBone = false;
        int _ticket = 0;
    };

    void Set(const String& sdCharacteName, const Ref<Skeleton>& skeletion,
             const Ref<BattleCharacterSpine>& characterSpine,
             const Ref<BattleCharacterController>& characterController);

    /// Starts what shows for the whole battle.
    void ActionAlwaysFx();

    /// For an animation that has just been started.
    void ReadyCharacterFx(int trackNumber, int cardGrade, const String& animationName);

protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnLateFrame() override;

private:
    using Playing = List<Ref<PlayFxInfo>>;

    Ref<Data_Character_Fx> GetFxData(const String& animationName) const;
    Ref<PlayFxInfo> PlayFx(const String& animationName, int trackNumber, const Ref<Row>& fxInfo);

    // Each says where the effect goes, or gives none when it cannot be shown.
    Ref<Msg_BattleFX> MakeRequest(int trackNumber, const Ref<Row>& row, const Ref<Bone>& bone);
    Ref<Msg_BattleFX> RequestOnFigure(int trackNumber, const Ref<Row>& row, Vector3 worldPosition);
    Ref<Msg_BattleFX> RequestWithBone(int trackNumber, const Ref<Row>& row, const Ref<Bone>& bone);
    Ref<Msg_BattleFX> RequestOnTarget(const Ref<Row>& row) const;
    Ref<Msg_BattleFX> RequestOnArea(const Ref<Row>& row) const;

    Ref<Transform> GetFxParent(int track, const Ref<Row>& fxInfo);
    Ref<Transform> GetLooseParent(const String& name);
    Vector3 GetSlotPos(bool myTeamBase, int slotX, int slotY) const;

    void StartConditionFx(const Ref<CharacterCondition_Base>& condition);
    void EndConditionFx(const Ref<CharacterCondition_Base>& condition);

    void RemoveCharacterFx(const Ref<PlayFxInfo>& fxInfo);
    void RemoveLoopCharacterFx(int track, const List<Ref<ReadyFxInfo>>& newReadyFxInfoList);
    void RemoveReadyFxInfoRemoveList();
    void RemovePlayFxInfoRemoveList();

    Ref<Skeleton> _skeleton;
    Ref<BattleCharacterSpine> _characterSpine;
    Ref<BattleEffectController> _effectController;
    Ref<BattleCharacterController> _characterController;
    String _currentAnimationName = "";
    Map<String, Ref<Data_Character_Fx>> _fxDataDic = nullptr;
    List<Ref<Transform>> _fxParentList;
    List<Ref<ReadyFxInfo>> _readyFxInfoList;
    List<Ref<ReadyFxInfo>> _readyFxInfoRemoveList;
    Playing _playFxInfoList;
    Playing _playFxInfoRemoveList;
    Map<String, String> _characterConditionFXNames;           // the key of the data, by condition
    Map<String, Map<String, Playing>> _characterConditionFXs; // by condition, then by that key
    Map<String, Ref<GameObject>> _fxObjects;                  // holders that do not move with the figure
    Ref<Transform> _fixCamera;
};
