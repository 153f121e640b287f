#pragma once

/// A member's name is that of its scene, and of the scene's root object.
enum class SceneName {
    None,
    MainScene,
    LogoScene,
    LoginScene,
    LobbyScene,
    BattleStageScene,
    BattlePvPScene,
    BattleTutorialScene,
};
