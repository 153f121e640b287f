#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

/// The pictures that may fill each layer of each battle background, as "Data/BackgroundList" has them.
class Data_BackgroundResource : public Object {
public:
    class LayerInfo : public Object {
    public:
        String StageName;
        String LayerName;
        List<String> ResourceList;
    };

    List<Ref<LayerInfo>> ResourceList;

    void Add(const String& stageName, const String& layerName, const String& resourceName);

    /// None for a layer that has no pictures.
    String GetRandomResourceName(const String& stageName, const String& layerName) const;

private:
    Ref<LayerInfo> FindLayer(const String& stageName, const String& layerName) const;
};
