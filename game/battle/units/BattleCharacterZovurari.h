#pragma once

#include "game/battle/units/BattleCharacterSpine.h"

class Data_Character_Zovurari;

/// A character of the player, or of the opponent in an arena.
class BattleCharacterZovurari : public AnimatedFighter<BattleCharacterZovurari> {
public:
    Ref<Data_Character_Zovurari> Data_Zovurari;

    /// It leads its team, has opened its leader skill, and that has been announced.
    bool EnableLeaderSkill() const;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetImpl() override;
    void ChangeStateImpl(State state) override;
    void Damage_Apply_Normal(const Ref<BattleCharacter>& attacker, int resultDamage, int multipleHitCount,
                             int skillChain, bool critical, const String& damageFxName, Type_Attack attackType,
                             Type_AttackMethod attackMethod, bool showText) override;
    void Vanish() override;

private:
    bool CanLead() const;
    int GetScriptedDamage(int damage) const;
    void RecoverAfterPhase();
    void OnRemoveCard(const Ref<Data_Card>& card);
    void OnSelectCard(const Ref<Data_Card>& card);

    bool _activateLeaderSkill = false;
};

/// A further body of a character or a monster. It stays with its master and plays what that plays.
class BattleCharacterZovurariSub : public BattleCharacterSpine {
public:
    /// `order` is how far behind its master it is drawn.
    void Set(const String& sdResourceName, const Ref<BattleCharacter>& masterCharacter,
             const Ref<BattleCharacterController>& characterController, float order);

protected:
    void PlayAnimationImpl(const String& animationName, bool animatinOverride) override;
    void LateUpdateImpl() override;
    void TrackEntryEventDelegateImpl(int track, Type_SDAnimation animationType, const String& animationName,
                                     const String& eventName) override;

private:
    Ref<BattleCharacter> _masterCharacter;
    float _order = 0;
};
