#pragma once

#include "engine/device/Device.h"
#include "engine/object/Map.h"

/// How the application is started. A new one holds the defaults.
struct LaunchOptions {
    LaunchOptions();

    /// From the words behind the program's name. Throws `ArgumentError`, whose one line names the wrong word.
    static LaunchOptions Parse(const List<String>& words);
    static String GetHelp();

    Platform platform = Platform::Desktop;
    String resourceFolder;
    String readOnlyFolder;
    String userFolder; // the writable folder and the preferences
    String firstScene = "MainScene";
    int windowWidth = 1280;
    int windowHeight = 720;
    Map<String, String> settings;
};
