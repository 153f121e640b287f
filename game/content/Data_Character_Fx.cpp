/*
 * Builds and copies effect records; a copied effect gets a cleared ID or keeps its own, depending
 * on the constructor.
 */
#include "game/content/Data_Character_Fx.h"

Data_Character_Fx::FxInfo::FxInfo(const Ref<FxInfo>& fxInfo) : FxInfo(*fxInfo) {
    ID = 0;
}

Data_Character_Fx::Data_Character_Fx(const String& characterSDName, const String& animationName,
                                     Type_Placement placementType)
    : CharacterSDName(characterSDName), AnimationName(animationName), PlacementType(placementType) {}

void Data_Character_Fx::Set(const Ref<Data_Character_Fx>& fxInfo) {
    const auto effects = fxInfo->FxInfoList.Copy(); // it may be this very record
    PlacementType = fxInfo->PlacementType;
    FxInfoList.Clear();
    // Passing the effect itself, not its Ref, picks the plain copy constructor, so the ID is kept.
    for (const auto& effect : effects) FxInfoList.Add(New<FxInfo>(*effect));
}
