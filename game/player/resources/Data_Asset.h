#pragma once

#include "engine/object/Ref.h"
#include "engine/object/String.h"

/// One entry of the list of content that can be downloaded.
class Data_Asset : public Object {
public:
    enum class Type_Asset { Bundle, Video };
    enum class Type_Quality { Low, High };

    /// Stands in the name of a bundle's high-quality variant.
    static constexpr char Quality_High[] = "_high_";

    Type_Asset AssetType = Type_Asset::Bundle;
    String BundleName;
    String CRC16;
    String CRC32;
    int64_t Size = 0;       // bytes, as downloaded
    int64_t OriginSize = 0; // bytes, unpacked
};
