#pragma once

#include <random>

#include "engine/task/Time.h"
#include "engine/ui/Graphic.h"

/// Many copies of one sprite that are thrown out, fly and fade: sparks, smoke, confetti. All of it is said in a
/// template.
///
/// Lengths are interface units and angles degrees, counter-clockwise. A `Vector2` that is called a range holds the
/// least and the most, between which each particle draws; that never touches the game's own chance.
class Particles : public Graphic {
public:
    static constexpr int MostAlive = 1000;

    Particles() { TakesTouches = false; }

    /// Without one they are plain squares.
    Ref<::Sprite> Sprite;

    /// Makes everything a hundredth as large, for the world.
    bool InWorldUnits = false;
    ::Clock Clock = ::Clock::Game;
    bool PlaysOnEnable = true;

    // A round begins after `Delay` with `Burst` particles at once; then `Rate` follow in each of its `Duration`
    // seconds.
    float Delay = 0;
    int Burst = 0;
    float Rate = 0;
    float Duration = 1;
    bool Loops = false;

    // Where they start: anywhere in a box around the object's position, and then a range further in their direction.
    Vector2 Area;
    Vector2 Radius;

    /// Whether they stay behind when the object moves on.
    bool LeavesTrail = false;

    /// They fly off within half the `Spread` to either side of `Direction`; 90 is up.
    float Direction = 90;
    float Spread = 360;

    // Ranges. A negative speed draws them in; the size is the width, and the spin is in degrees a second.
    Vector2 Life = {1, 1};
    Vector2 Speed;
    Vector2 Size = {16, 16};
    Vector2 Rotation;
    Vector2 Spin;

    Vector2 Gravity;

    /// How quickly the speed of the start is lost: at 1 a good third is left after a second.
    float Drag = 0;

    /// Turns the sprite's right side into the direction of flight, as for a streak.
    bool FacesForward = false;

    // Spread evenly over a particle's life. Empty, it keeps its size and fades out.
    List<float> Sizes;
    List<Color> Colors;

    /// Each particle takes one of these, which multiplies its colour.
    List<Color> Tints;

    /// From the beginning, together with all particles below it.
    void Play();

    /// Until the last round is over and its last particle gone.
    bool IsPlaying() const { return _throwing || !_alive.empty(); }
    int GetCount() const { return static_cast<int>(_alive.size()); }

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;
    void Paint(Painter& painter) override;

private:
    /// All that follows is worked out from its age, so it flies alike at any frame rate.
    struct Particle {
        double birth;
        float life;
        Vector2 start;
        Vector2 velocity;
        float size;
        float rotation;
        float spin;
        Color tint;
        Vector3 source; // where the object stood in the world
    };

    void Restart();
    void ThrowAllDue();
    void Throw(double birth);
    float Draw(Vector2 range);
    std::array<Vertex, 4> CornersOf(const Particle& particle, Vector2 origin) const;

    std::vector<Particle> _alive;
    std::minstd_rand _chance;
    bool _throwing = false;
    int _startFrame = 0;
    double _now = 0;        // since the start
    double _roundStart = 0; // on the same scale
    int _thrownInRound = 0;
};
