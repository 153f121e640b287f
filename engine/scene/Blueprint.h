#pragma once

#include <boost/json/value.hpp>

#include "engine/files/Resources.h"
#include "engine/scene/Recipe.h"

namespace Internal {

/// The objects of a template or a scene, as the packer wrote them: a list of
/// `{"name", "parent", "active", "layer", "tag", "components": [{"class", "values"}]}`, parents before their children,
/// each with its transform as the first component. The parent is the number of a part; see Recipe.h.
///
/// Names are looked up once, when the first copy is made. What does not fit is logged then, and left out.
class Blueprint final : public Asset {
public:
    /// Throws `FormatError` if `objects` is no list of objects. `origin` is what log lines begin with.
    Blueprint(const boost::json::value& objects, std::string origin);

    static Ref<Blueprint> Load(const String& path, std::string_view ending);

    /// Makes the objects in the active scene and gives their roots, still dormant. What has no layer of its own gets
    /// its parent's, and a root `layer`.
    List<Ref<GameObject>> Build(int layer = 0);

private:
    struct ObjectPlan {
        String name;
        String tag;
        std::string path;
        int parent = -1;
        std::optional<int> layer;
        bool active = true;
        std::vector<const TypeInfo*> classes; // behind the transform; null for one that is unknown
    };

    /// Setters may ask for sizes, and may report a change, which no handler should hear before its `OnCreate`.
    enum class Turn { Placement, Values, Events };

    struct Assignment {
        Turn turn;
        int part;
        std::string place;
        std::function<void(const Any& component, const Parts& parts)> assign;
    };

    void Prepare();
    const TypeInfo* PrepareComponent(const boost::json::value& component, const std::string& path, int part);
    void PrepareValue(const TypeInfo& owner, const boost::json::key_value_pair& value, const std::string& place,
                      int part);
    void Furnish(GameObject& object, const ObjectPlan& plan, Parts& parts) const;
    void Attempt(const std::string& place, auto action) const;

    std::string _origin;
    boost::json::array _unprepared;
    std::vector<ObjectPlan> _objects;
    std::vector<Assignment> _assignments;
};

} // namespace Internal
