/*
 * Turns character keys and NPC names into file paths and loads the sprites and moving figures
 * found there. The name builders join a kind, a side, the key and, except for NPCs, an image
 * number; the getters add the folder and load. Where the side has to be found out for a picture,
 * the image numbers in GameUtil decide it. Getters that go through LoadFrom report a miss, while
 * those that call Load directly just return nothing.
 */
#include "engine/draw/Sprite.h"
#include "game/content/ResourcePaths.h"
#include "game/core/GameUtil.h"

using Internal::CharacterFolder;
using Internal::LoadFrom;

namespace {

constexpr const char* NpcFolder = "Characters/npc/";

// For kind "piece", key "ann" and image number "02" this gives "piece_ally_ann_02".
String AllyName(const char* kind, const String& key) {
    return fmt::format("{}_ally_{}_{}", kind, key, GameUtil::GetZovurariImageNumber(key));
}

String EnemyName(const char* kind, const String& key) {
    return fmt::format("{}_enemy_{}_{}", kind, key, GameUtil::GetMonsterImageNumber(key));
}

bool IsAlly(const String& key) {
    return !GameUtil::GetZovurariImageNumber(key).IsEmpty();
}

// An empty suffix adds no underscore either, so a plain picture keeps its bare name.
String WithSuffix(const String& name, const String& suffix) {
    return suffix.IsEmpty() ? name : name + "_" + suffix;
}

// The key has to be tested here: a name built from an empty key still has its fixed parts, so the
// test for an empty name in LoadFrom would let it through.
Ref<Sprite> LoadArt(const String& key, const String& name) {
    return key.IsEmpty() ? nullptr : LoadFrom<Sprite>(CharacterFolder(key), name);
}

/// A full figure is an atlas of its body and its faces, each named like the atlas with a suffix.
String InAtlas(const String& atlas, const String& suffix) {
    // Atlas "a" and suffix "body" give "a#a_body".
    return atlas + "#" + WithSuffix(atlas, suffix);
}

/// A picture of its own goes before the one in the atlas. A miss is no fault here, nor for faces and moving forms:
/// whoever asks for them tries one form after another.
Ref<Sprite> LoadNpcFigure(const String& name, const String& ownSuffix, const String& atlasSuffix) {
    if (name.IsEmpty()) return nullptr;
    const String figure = "illustration_full_npc_" + name;
    // With name "guard" and "smile" for both suffixes, this looks for
    // "illustration_full_npc_guard_smile" and then for
    // "illustration_full_npc_guard#illustration_full_npc_guard_smile".
    const Ref<Sprite> own = Sprite::Load(NpcFolder + WithSuffix(figure, ownSuffix));
    return own ? own : Sprite::Load(NpcFolder + InAtlas(figure, atlasSuffix));
}

} // namespace

Ref<Sprite> ResourceLoad::GetZovurariPieceImage(const String& key) {
    return LoadArt(key, GetZovurari_PieceImageName(key));
}

Ref<Sprite> ResourceLoad::GetZovurariTokenImage(const String& key) {
    return LoadArt(key, GetZovurari_TokenImageName(key));
}

Ref<Sprite> ResourceLoad::GetCharacterIllustImage(const String& key) {
    // There is no branch for NPCs: a key without an ally number is looked up under an enemy name.
    return LoadArt(key, IsAlly(key) ? GetZovurari_IllustImageName(key) : GetMonster_IllustImageName(key));
}

Ref<Sprite> ResourceLoad::GetCharacterPotraitImage(const String& key) {
    if (key.IsEmpty()) return nullptr;
    // What is neither ally nor monster counts as an NPC. NPC portraits share one folder instead of
    // having one for each key.
    if (IsAlly(key)) return LoadArt(key, GetZovurari_PotraitImageName(key));
    if (!GameUtil::GetMonsterImageNumber(key).IsEmpty()) return LoadArt(key, GetMonster_PotraitImageName(key));
    return LoadFrom<Sprite>(NpcFolder, GetNPC_PotraitImageName(key));
}

Ref<Sprite> ResourceLoad::GetHalfPotraitImage(const String& key, const String& emotion) {
    if (key.IsEmpty()) return nullptr;
    // Both "none" and an empty emotion give the picture without a suffix.
    return LoadFrom<Sprite>(NpcFolder, WithSuffix(GetNPC_HalfPotraitImageName(key), emotion == "none" ? "" : emotion));
}

Ref<Sprite> ResourceLoad::GetCharacterFullIllustImage(const String& key) {
    return LoadArt(key, InAtlas(GetZovurari_FullIllustImageName(key), "body"));
}

Ref<Sprite> ResourceLoad::GetCharacterEmotionImage(const String& key, const String& emotion) {
    // The faces lie in the atlas that also holds the body, so this must build the atlas name just
    // as GetCharacterFullIllustImage does.
    return Sprite::Load(CharacterFolder(key) + InAtlas(GetZovurari_FullIllustImageName(key), emotion));
}

Ref<Sprite> ResourceLoad::GetNPCCharacterImage(const String& name) {
    return LoadNpcFigure(name, "", "body");
}

Ref<Sprite> ResourceLoad::GetEmotionNPCCharacterImage(const String& name, const String& emotion) {
    return LoadNpcFigure(name, emotion, emotion);
}

Template ResourceLoad::GetCharacterSpineIllustImage(const String& key) {
    if (key.IsEmpty()) return nullptr;
    // The side is found by trying to load, not by IsAlly. Both forms are looked for in the key's
    // own folder, not in the shared one for NPCs.
    const Template ally = Template::Load(CharacterFolder(key) + "illustration_move_ally_" + key + "_normal");
    return ally ? ally : GetNPCSpineIllustImage(key);
}

Template ResourceLoad::GetNPCSpineIllustImage(const String& key) {
    if (key.IsEmpty()) return nullptr;
    return Template::Load(CharacterFolder(key) + "illustration_move_npc_" + key + "_normal");
}

String ResourceLoad::GetZovurari_PieceImageName(const String& key) {
    return AllyName("piece", key);
}

String ResourceLoad::GetZovurari_TokenImageName(const String& key) {
    return AllyName("token", key);
}

String ResourceLoad::GetZovurari_IllustImageName(const String& key) {
    return AllyName("illustration", key);
}

String ResourceLoad::GetZovurari_FullIllustImageName(const String& key) {
    return AllyName("illustration_full", key);
}

String ResourceLoad::GetZovurari_PotraitImageName(const String& key) {
    return AllyName("potrait", key);
}

String ResourceLoad::GetMonster_IllustImageName(const String& key) {
    return EnemyName("illustration", key);
}

String ResourceLoad::GetMonster_PotraitImageName(const String& key) {
    return EnemyName("potrait", key);
}

String ResourceLoad::GetNPC_PotraitImageName(const String& key) {
    return "potrait_npc_" + key;
}

String ResourceLoad::GetNPC_HalfPotraitImageName(const String& key) {
    return "illustration_half_npc_" + key;
}
