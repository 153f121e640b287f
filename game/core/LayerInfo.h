/*
 * Collects the bundle, tag and sorting layer names and the render layer numbers in one place. The
 * texts have to match the content letter for letter, so a spelling can only be changed on both
 * sides at once. Being inline, each text is one object shared by every source file that includes
 * the header.
 */
#pragma once

#include "engine/object/String.h"

// The names and numbers under which the content and the engine know groups of objects.

struct Name_AssetBundle {
    static inline const String audio = "audio";
    static inline const String data = "data";
    static inline const String fx = "fx";
    static inline const String icons = "icons";
    static inline const String macro = "macro";
    static inline const String projectile = "projectile";
    static inline const String uibundle = "uibundle";
    static inline const String npc = "npc";
    static inline const String textmesh = "textmesh";
};

struct Tag {
    static inline const String Player = "Player";
    static inline const String Ground = "Ground";
    static inline const String Canvas = "Canvas";
    static inline const String UICamera = "UICamera";
};

struct SortingLayerName {
    static inline const String Defalut = "Defalut";
    static inline const String Effect = "Effect";
    static inline const String UI = "UI";
};

/// Render layers, and the bit of each in a camera's mask.
struct LayerInfo {
    static constexpr int UI = 5;
    static constexpr int Character = 8;
    static constexpr int Ground = 9;
    static constexpr int Monster = 15;
    static constexpr int Player = 16;
    static constexpr int WorldUI = 18;
    static constexpr int DeadMonster = 20;
    static constexpr int SDRenderTexture = 22;
    static constexpr int Detail01 = 26;
    static constexpr int Detail02 = 27;
    static constexpr int FrontTutorial01 = 28;
    static constexpr int FrontTutorial02 = 29;
    static constexpr int FrontTutorialUI = 30;
    static constexpr int Fix = 31;

    // Masks are joined with |, so MonsterMask | PlayerMask is 32768 + 65536 = 98304.
    static constexpr int UIMask = 1 << UI;
    static constexpr int CharacterMask = 1 << Character;
    static constexpr int GroundMask = 1 << Ground;
    static constexpr int MonsterMask = 1 << Monster;
    static constexpr int PlayerMask = 1 << Player;
    static constexpr int WorldUIMask = 1 << WorldUI;
    static constexpr int DeadMonsterMask = 1 << DeadMonster;
    static constexpr int SDRenderTextureMask = 1 << SDRenderTexture;
    static constexpr int Detail01Mask = 1 << Detail01;
    static constexpr int Detail02Mask = 1 << Detail02;
    static constexpr int FrontTutorial01Mask = 1 << FrontTutorial01;
    static constexpr int FrontTutorial02Mask = 1 << FrontTutorial02;
    static constexpr int FrontTutorialUIMask = 1 << FrontTutorialUI;
    // Bit 31 is the sign bit of an int, so this mask is negative; test a masked result with != 0,
    // not with > 0.
    static constexpr int FixMask = 1 << Fix;
};
