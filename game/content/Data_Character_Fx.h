#pragma once

#include "engine/math/Geometry.h"
#include "engine/object/List.h"
#include "engine/object/String.h"

/// The effects that one figure shows during one of its animations.
class Data_Character_Fx : public Object {
public:
    /// The number is that of the animation track.
    enum class Type_Placement { Track0, Special, Always };
    enum class Type_Local { Transform, Bone, AllBone, Target, AllyArea, EnemyArea };
    enum class Type_Attach { Keep_StartPosition, Local, World, UICamera };

    class FxInfo : public Object {
    public:
        int ID = 0;
        String FxName = "";
        int ActiveFrame = 0;
        Type_Local LocalType = Type_Local::Transform;
        String BoneName = "";
        Vector3 Position;
        Vector3 Rotation;
        Vector3 Scale = {1, 1, 1};
        Type_Attach AttatchType = Type_Attach::Keep_StartPosition;

        FxInfo() = default;

        /// Everything but the `ID`.
        explicit FxInfo(const Ref<FxInfo>& fxInfo);
    };

    String CharacterSDName;
    String AnimationName;
    Type_Placement PlacementType = Type_Placement::Track0;
    List<Ref<FxInfo>> FxInfoList;

    Data_Character_Fx() = default;
    Data_Character_Fx(const String& characterSDName, const String& animationName, Type_Placement placementType);

    /// Takes the placement and copies of the effects; the names stay.
    void Set(const Ref<Data_Character_Fx>& fxInfo);
};
