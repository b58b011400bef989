#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/scene/Layers.h"
#include "engine/shapes/Bands.h"
#include <span>
#include <vector>

namespace engine
{

class Body2D;
class Collider;
class Collider2D;
class CollisionHandler;
class Component;
class SceneObject;
enum class Callback : std::uint8_t;

struct RayHit
{
    Ref<Collider> collider;
    Vector2 point;
    float distance = 0;
    Vector2 normal; ///< towards where the ray came from
};

/// Finds the enabled colliders of active objects, and tells triggers what enters them. Every change of a collider, its
/// layer or its place counts in the very next query.
///
/// Hits come in the order of depth: the smallest z, nearest to the camera, first, and at the same z the one that was
/// created first. Those of a ray come by distance, and at the same distance in the order of depth. Where the caller's
/// buffer is too short, the last ones are left out.
class Shapes
{
public:
    /// Which colliders touch. It tells the components of both objects, enabled or not, what has changed since the last
    /// physics step.
    class Contacts
    {
    public:
        struct Pair
        {
            Ref<Collider> first;
            Ref<Collider> second;
            std::pair<std::uint64_t, std::uint64_t> creation; ///< the lower number first

            Pair(Collider& a, Collider& b);
        };

        /// First for all pairs that parted, then for those that met and those that stayed together, in the order of
        /// creation. They also part when one is disabled; one that is destroyed leaves without a word.
        /// A pair may come several times.
        void Report(std::vector<Pair> now);
        void Clear() { pairs.clear(); }

        /// Whether the object has a component that hears of triggers.
        static bool IsListening(const SceneObject& object);

    private:
        std::vector<Pair> pairs; ///< what touched in the last step

        static void Tell(const Pair& pair, Callback callback, void (Component::*operation)(Collider&));
        static void TellOfCollision(const Pair& pair, void (CollisionHandler::*operation)(Collider&));
    };

    int OverlapPoint(Vector2 point, std::span<Ref<Collider>> found, LayerMask layers = allLayers,
                     bool includeTriggers = true);
    int OverlapCircle(Vector2 center, float radius, std::span<Ref<Collider>> found, LayerMask layers = allLayers,
                      bool includeTriggers = true);
    /// Also hits a collider that it starts in, at distance 0. Without a length or a direction it tests the origin.
    int RayCast(Vector2 origin, Vector2 direction, float length, std::span<RayHit> hits, LayerMask layers = allLayers,
                bool includeTriggers = true);

    /// Tells triggers what touches now. Two colliders are a pair when one is a trigger and one belongs to a `Body2D`,
    /// but not both to the same.
    void RunPhysicsStep();

    /// Counts up over all components, in the order in which they came.
    static std::uint64_t GetCreation(const Component& component);

    /// All that are created, in the order in which they came.
    std::vector<Collider2D*> GetColliders() const;

    void Add(Collider2D& collider);
    void Add(Body2D& body);
    /// A collider's shape or offset is another one.
    void MarkChanged() { isOutdated = true; }

private:
    struct Entry
    {
        Ref<Collider2D> collider;
        std::uint64_t creation = 0;
        std::uint64_t stamp = 0; ///< of the transform when the rest was noted
        Vector2 min = {};
        Vector2 max = {};
        float z = 0;
    };

    std::vector<Entry> entries; ///< in the order of depth
    Bands entriesByX;
    std::uint64_t latestStamp = 0;
    bool isOutdated = false;
    std::vector<std::uint32_t> near; ///< the result of `FindNear`, kept for its memory
    std::vector<RayHit> rayHits;

    std::vector<Ref<Body2D>> bodies;
    Contacts contacts;

    void Update();
    const std::vector<std::uint32_t>& FindNear(Vector2 min, Vector2 max);
    std::vector<Contacts::Pair> FindPairs();
};

extern Shapes shapes;

} // namespace engine
