/*
 * Collects picture names under their stage and layer, and draws one of them at random when a
 * background is built up.
 */
#include "game/player/resources/Data_BackgroundResource.h"

#include "engine/math/Random.h"

void Data_BackgroundResource::Add(const String& stageName, const String& layerName, const String& resourceName) {
    Ref<LayerInfo> layer = FindLayer(stageName, layerName);
    // The first picture of a stage and layer creates the entry, and later ones join it. Names are
    // not checked for repeats, so one added twice takes two places in the draw.
    if (!layer) {
        layer = New<LayerInfo>();
        layer->StageName = stageName;
        layer->LayerName = layerName;
        ResourceList.Add(layer);
    }
    layer->ResourceList.Add(resourceName);
}

String Data_BackgroundResource::GetRandomResourceName(const String& stageName, const String& layerName) const {
    const auto layer = FindLayer(stageName, layerName);
    if (!layer || layer->ResourceList.IsEmpty()) return nullptr;
    const List<String> names = layer->ResourceList;
    // A single picture is returned without drawing a random number.
    return names.Count() == 1 ? names.First() : names[Random::Range(0, names.Count())];
}

Ref<Data_BackgroundResource::LayerInfo> Data_BackgroundResource::FindLayer(const String& stageName,
                                                                           const String& layerName) const {
    return ResourceList.Find(
        [&](const auto& layer) { return layer && layer->StageName == stageName && layer->LayerName == layerName; });
}
