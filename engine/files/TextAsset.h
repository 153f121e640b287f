#pragma once

#include "engine/files/Resources.h"

/// A resource that is taken as it stands in its file: .txt, .json, .tsv, .csv, .lua or .bytes, tried in this order.
class TextAsset : public Asset {
public:
    explicit TextAsset(std::string content) : _content(std::move(content)) {}

    static Ref<TextAsset> Load(const String& path);

    /// All in and below a folder, sorted by path.
    static List<Ref<TextAsset>> LoadAll(const String& folder);

    /// As `DecodeText` reads it.
    String GetText() const;
    Bytes GetBytes() const;

private:
    std::string _content;
};
