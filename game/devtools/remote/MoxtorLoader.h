#pragma once

#include "game/devtools/remote/wire/BaseJsonRpcEndpoint.h"

// Nothing in the game starts the tool: the engine calls `BeforeFirstScene` and `AfterFirstScene` by itself.

namespace Ostrel::Moxtor {

class MoxtorLoader {
public:
    static void BeforeFirstScene();

    /// One attempt, whatever the name says.
    static Task TryStartMoxtorRepeatedly();
    static void StartMoxtor();
    static void DrawSutraneStatus();
};

/// Loads the patches that have been uploaded.
class SutraneLoader {
public:
    static inline bool EnableLog = false;

    static void AfterFirstScene();

    static bool PatchLoaded();
    static bool HasBeenHijacked();

    /// While the tool is off, no uploaded patch is loaded.
    static void TryLoadSutranePatchOnStartUp();

    /// In the order of their names, each in the place of the one before. False if there is none; the error of one that
    /// is refused comes out.
    static bool TryLoadSutranePatch();
};

/// What the peer can do with the files that it has uploaded.
class MoxtorUploadFileHandle : public MoxtorRpcHandler {
public:
    static inline String MOXTOR_PATH;
    static inline String MOXTOR_PERSIST_PATH;
    static inline String MOXTOR_TEMP_PATH; // emptied at every start

    MoxtorUploadFileHandle();

    List<MoxtorRpcAttribute> GetRpcMarks() const override;

    void LoadSutranePatch();

    /// For trying out the report of failures.
    void DoSomethingWrong();

    /// Patches that are loaded stay until the run ends.
    void ClearAllUploadedFiles();
};

} // namespace Ostrel::Moxtor
