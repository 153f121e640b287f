/*
 * Throws out particles in timed rounds and draws them as textured quads. `Restart` resets the
 * clock and the round; each late frame then advances the clock, removes the particles whose life
 * is over and throws those that have come due. A particle stores just what was drawn at its birth,
 * and `Paint` works out its place, size and colour from its age. No state is stepped from frame to
 * frame, so a long frame gives the same flight as many short ones.
 */
#include "engine/anim/Particles.h"

#include <numbers>

#include "engine/math/Numbers.h"
#include "engine/ui/Canvas.h"

namespace {

// Keeps a round from having no length, with which the loop in `ThrowAllDue` would not get ahead.
constexpr float ShortestRound = 0.02f;

// Spaces the values evenly over 0 to 1: with three values, a share of 0.75 lies halfway between
// the second and the third. The list must not be empty.
template <class T>
T Along(const List<T>& values, float share) {
    const float place = Clamp01(share) * float(values.Count() - 1);
    const int before = FloorToInt(place);
    return Lerp(values[before], values[std::min(before + 1, values.Count() - 1)], place - float(before));
}

} // namespace

void Particles::Play() {
    for (const Ref<Particles>& particles : GetComponentsInChildren<Particles>(Search::IncludeInactive))
        particles->Restart();
}

void Particles::OnEnable() {
    if (PlaysOnEnable) Restart();
}

void Particles::OnDisable() {
    _alive.clear();
    _throwing = false;
}

void Particles::Restart() {
    _alive.clear();
    _startFrame = Time::GetFrame();
    // The draw from the old sequence lets a second restart within one frame get another seed.
    _chance.seed(std::hash<std::string>()(GetGameObject()->GetName()) + _chance() + 7919u * _startFrame);
    _throwing = true;
    _now = 0;
    _roundStart = Delay;
    _thrownInRound = 0;
}

void Particles::OnLateFrame() {
    // The delta of the starting frame had passed before the start, so it is not counted.
    if (Time::GetFrame() != _startFrame) _now += Time::GetDelta(Clock);
    std::erase_if(_alive, [&](const Particle& particle) { return _now >= particle.birth + particle.life; });
    ThrowAllDue();
}

void Particles::ThrowAllDue() {
    const float length = std::max(Duration, ShortestRound);
    // One pass for each round, as a long frame may cover several.
    while (_throwing && _now >= _roundStart) {
        // Counts what the round should have thrown by now: with `Burst` 5 and `Rate` 10, half a
        // second in, 10 are due.
        const int due = Burst + std::max(0, ToInt(std::min<double>(_now - _roundStart, length) * Rate));
        // Skips the oldest of a huge backlog: with 5000 due, it goes on from 4000.
        _thrownInRound = std::max(_thrownInRound, due - MostAlive);
        // Those after the burst get the exact time they were due, the first one 1 / `Rate` into
        // the round. With a `Rate` of 0 just the burst is due, so nothing is divided by it.
        for (; _thrownInRound < due; ++_thrownInRound)
            Throw(_roundStart + (_thrownInRound < Burst ? 0 : float(_thrownInRound - Burst + 1) / Rate));
        if (_now < _roundStart + length) return;

        _throwing = Loops;
        // Adding the length instead of taking the present time carries the surplus over into the
        // next round.
        _roundStart += length;
        _thrownInRound = 0;
    }
}

void Particles::Throw(double birth) {
    // One dropped here still counts as thrown, so it is not made up for later.
    if (GetCount() >= MostAlive) return;
    const Vector2 heading = Vector2{1, 0}.Rotated(Direction + Spread * Draw({-0.5f, 0.5f}));
    _alive.push_back({
        .birth = birth,
        .life = Draw(Life),
        .start = Area * Vector2{Draw({-0.5f, 0.5f}), Draw({-0.5f, 0.5f})} + heading * Draw(Radius),
        .velocity = heading * Draw(Speed),
        .size = Draw(Size),
        .rotation = Draw(Rotation),
        .spin = Draw(Spin),
        .tint = Tints.IsEmpty() ? Color::White : Tints[int(_chance() % Tints.Count())],
        .source = GetTransform()->GetPosition(),
    });
}

float Particles::Draw(Vector2 range) {
    return Lerp(range.x, range.y, float(_chance()) / float(_chance.max()));
}

void Particles::Paint(Painter& painter) {
    if (_alive.empty()) return;
    const Matrix toWorld = GetTransform()->GetLocalToWorld();
    std::vector<Vertex> vertices;
    std::vector<int> indices;
    for (const Particle& particle : _alive) {
        for (const int corner : {0, 1, 2, 2, 3, 0}) indices.push_back(int(vertices.size()) + corner);
        // Taking the world position of the birth back into the object's present space keeps a
        // trail in place while the object moves.
        const auto corners = CornersOf(particle, LeavesTrail ? toWorld.Unapply(particle.source).XY() : Vector2());
        vertices.insert(vertices.end(), corners.begin(), corners.end());
    }
    painter.DrawTriangles(Sprite ? Sprite->GetTexture() : nullptr, vertices, indices);
}

std::array<Vertex, 4> Particles::CornersOf(const Particle& particle, Vector2 origin) const {
    const auto age = float(_now - particle.birth);
    // One thrown late in a long frame can already be older than its life, hence the clamp.
    const float share = Clamp01(age / particle.life);
    const float speedLeft = std::exp(-Drag * age);
    // The distance is the integral of the fading speed; without drag that formula would divide by
    // zero. Gravity is not slowed by drag.
    const Vector2 place =
        particle.start + particle.velocity * (Drag > 0 ? (1 - speedLeft) / Drag : age) + Gravity * (age * age / 2);

    float degrees = particle.rotation + particle.spin * age;
    if (const Vector2 flight = particle.velocity * speedLeft + Gravity * age; FacesForward)
        degrees += std::atan2(flight.y, flight.x) * 180 / std::numbers::pi_v<float>;

    // The width is 1 and the height keeps the sprite's proportions: 32 by 16 gives {1, 0.5}.
    const Vector2 shape = Sprite ? Sprite->GetSize() / Sprite->GetSize().x : Vector2{1, 1};
    const Vector2 size = shape * particle.size * (Sizes.IsEmpty() ? 1 : Along(Sizes, share));
    const Vector2 low = -size * (Sprite ? Sprite->GetPivot() : Vector2{0.5f, 0.5f});
    const Rect whole = {low.x, low.y, size.x, size.y};
    const Rect area = Sprite ? Sprite->GetPaintedIn(whole) : whole;
    const Color color = particle.tint * (Colors.IsEmpty() ? Color::White.WithAlpha(1 - share) : Along(Colors, share));

    const Vector2 right = Vector2{1, 0}.Rotated(degrees);
    const auto cornerAt = [&](Vector2 point) -> Vertex {
        const Vector2 offset = area.Min() + area.Size() * point;
        const Vector2 position = place + right * offset.x + Vector2{-right.y, right.x} * offset.y;
        // `origin` is already in the object's units, so just the particle's own offset is scaled.
        return {origin + position / (InWorldUnits ? Canvas::UnitsPerWorldUnit : 1),
                Sprite ? Sprite->GetUv(point) : point, color};
    };
    return {cornerAt({0, 0}), cornerAt({1, 0}), cornerAt({1, 1}), cornerAt({0, 1})};
}
