namespace Nelvora.Game.Presentation.Theme;

/// <summary>A short performance of an animal that otherwise just stands there.</summary>
/// <param name="Seconds">The duration.</param>
/// <param name="At">Returns the pose after this many seconds. The second number is the side to which the
/// animal turns: 1 is right, -1 is left.</param>
/// <param name="IsMerry">True if the player's animal makes others laugh, too.</param>
public sealed record Act(float Seconds, Func<float, float, Pose> At, bool IsMerry = false)
{
    public static readonly Act Hop = new(1.3f, static (time, side) => Jump(time, 1, side * 30));

    /// <summary>For places with little room above.</summary>
    public static readonly Act Bounce = new(1.3f, static (time, side) =>
    {
        var jump = Jump(time, 0.3f, side * 20);
        return jump with { Stretch = 0.6f * jump.Stretch };
    });

    /// <summary>Jumps for joy twice, with both arms up.</summary>
    public static readonly Act Rejoice = new(2.1f, static (time, side) =>
    {
        var (first, second, up) = (Jump(time, 2.3f, side * 20), Jump(time - 0.72f, 1.5f, side * -30), Held(time, 0.12f, 1.8f));
        return new Pose(1.3f * (first.Stretch + second.Stretch), first.Height + second.Height, first.Lean + second.Lean)
        {
            Left = 112 * up + 16 * up * Swing(time, 0.3f),
            Right = 10 * up + 16 * up * Swing(time, 0.3f),
            Mood = time is > 0.25f and < 1.75f ? Mood.Laughing : Mood.Awake,
        };
    }, IsMerry: true);

    /// <summary>A quick jump for joy. The next one can follow as soon as the animal has landed.</summary>
    /// <param name="height">1 is that of a hop.</param>
    public static Act Leap(float height)
    {
        const float crouch = 0.1f, landing = 0.26f;
        var flight = 0.27f * MathF.Sqrt(height);
        return new(crouch + flight + landing, (time, side) =>
        {
            var (down, air, up) = (Arc(time / crouch), Arc((time - crouch) / flight), Arc((time - crouch - flight) / landing));
            var stretch = 0.1f * MathF.Sqrt(height) * (air * (1 - air) * 4 - down - up);
            return new Pose(stretch, height * air, side * 26 * stretch) { Mood = Mood.Laughing };
        }, IsMerry: true);
    }

    /// <summary>One high jump.</summary>
    public static readonly Act Spring = Leap(1.8f);

    /// <summary>Turns over in the air.</summary>
    public static readonly Act Somersault = Spring with
    {
        At = static (time, side) => Spring.At(time, side) with { Turn = -360 * side * Grown(time, 0.1f, Spring.Seconds - 0.26f) },
    };

    /// <summary>Claps its paws.</summary>
    public static readonly Act Clap = new(2, static (time, side) =>
    {
        var (held, beat) = (Held(time, 0, 2), Swing(time, 0.3f));
        return new Pose(0.035f * held * beat, 0, 0) { Nod = 6 * side * held * Swing(time, 0.6f), Paws = 1.6f * held * beat, Mood = Mood.Laughing };
    }, IsMerry: true);

    /// <summary>Wiggles its hips.</summary>
    public static readonly Act Wiggle = new(2, static (time, side) =>
    {
        var (held, hips) = (Held(time, 0, 2), side * Swing(time, 0.45f));
        return new Pose(-0.05f * held, 0, 9 * held * hips) { Nod = -12 * held * hips, Flap = 12 * held * hips, Mood = Mood.Laughing };
    }, IsMerry: true);

    /// <summary>Beats its wings, and hovers for a moment.</summary>
    public static readonly Act Flutter = new(1.9f, static (time, side) =>
    {
        var (flies, beat) = (Held(time, 0.15f, 1.7f, 0.4f), Swing(time, 0.22f));
        return new Pose(
            0.05f * flies - 0.09f * (Held(time, 0, 0.3f, 0.14f) + Held(time, 1.6f, 1.9f, 0.14f)),
            flies * (0.9f + 0.12f * beat),
            4 * side * flies * Swing(time, 0.8f))
        {
            Flap = 24 * flies * beat,
            Mood = Mood.Laughing,
        };
    }, IsMerry: true);

    /// <summary>Turns the head as far as only owls can, first to one side, then to the other.</summary>
    public static readonly Act TurnHead = new(2.2f, static (time, side) =>
    {
        var look = side * (Held(time, 0, 1.15f) - Held(time, 1.05f, 2.2f));
        return new Pose(0.04f * MathF.Abs(look), 0, 0) { Nod = 24 * look, Look = look, Mood = Mood.Laughing };
    }, IsMerry: true);

    /// <summary>Laughs so hard that the whole body shakes.</summary>
    public static readonly Act Laugh = new(1.9f, static (time, side) =>
    {
        var held = Held(time, 0, 1.9f);
        return new Pose(held * (0.045f * Swing(time, 0.21f) - 0.02f), 0, side * 7 * held)
        {
            Nod = side * 7 * held,
            Left = held * (34 + 12 * Swing(time, 0.21f)),
            Right = held * (-62 + 12 * Swing(time, 0.21f)),
            Mood = time is > 0.12f and < 1.7f ? Mood.Laughing : Mood.Awake,
        };
    }, IsMerry: true);

    /// <summary>Steps from one foot to the other, and raises one arm after the other.</summary>
    public static readonly Act Dance = new(2.4f, static (time, side) =>
    {
        var (held, step) = (Held(time, 0, 2.4f), side * Swing(time, 0.8f));
        return new Pose(held * (0.07f * MathF.Abs(step) - 0.03f), 0.35f * held * MathF.Abs(step), -11 * held * step)
        {
            Nod = 9 * held * step,
            Look = 0.7f * held * step,
            Left = held * (50 - 60 * step),
            Right = held * (-30 + 45 * step),
            Mood = time is > 0.8f and < 2 ? Mood.Laughing : Mood.Awake,
        };
    });

    /// <summary>Turns to the player and beckons.</summary>
    public static readonly Act Call = new(1.8f, static (time, side) =>
    {
        var (held, beckoning) = (Held(time, 0, 1.8f), 24 * Swing(time, 0.34f));
        return new Pose(0.05f * held + 0.025f * held * Swing(time, 0.34f), 0, -9 * side * held)
        {
            Nod = -5 * side * held,
            Look = side * held,
            Left = side < 0 ? held * (78 + beckoning) : 0,
            Right = side < 0 ? 0 : held * (beckoning - 20),
            Mood = time is > 0.5f and < 1.3f ? Mood.Laughing : Mood.Awake,
        };
    });

    /// <summary>On tiptoe, first to one side, then to the other.</summary>
    public static readonly Act Peek = new(2.3f, static (time, side) =>
    {
        var (first, second) = (side * Held(time, 0.1f, 1.15f), -side * Held(time, 1.15f, 2.2f));
        var look = first + second;
        return new Pose(0.11f * MathF.Abs(look) - 0.05f * Held(time, 0, 0.25f, 0.1f), 0, -10 * look)
        {
            Nod = -4 * look,
            Look = look,
            Left = 20 * MathF.Abs(look),
            Right = -70 * Held(time, 0, 2.3f),
        };
    });

    /// <summary>And yawns.</summary>
    public static readonly Act Stretch = new(2.1f, static (time, side) =>
    {
        var (down, up) = (Held(time, 0, 0.5f, 0.2f), Held(time, 0.4f, 1.7f, 0.3f));
        return new Pose(0.15f * up - 0.08f * down - 0.06f * Held(time, 1.6f, 2.1f, 0.2f), 0, side * 4 * up)
        {
            Nod = side * 8 * up,
            Left = 118 * up,
            Right = 12 * up,
            Mood = up > 0.6f ? Mood.Laughing : Mood.Awake,
        };
    });

    /// <summary>Chews with full cheeks.</summary>
    public static readonly Act Eat = new(1.7f, static (time, side) =>
    {
        var (held, bite) = (Held(time, 0, 1.7f, 0.12f), Swing(time, 0.32f));
        return new Pose(0.05f * held * bite, 0, side * 2 * held)
        {
            Nod = 3 * held * bite,
            Left = 55 * held,
            Right = -18 * held,
            Mood = time < 0.3f || bite > 0 ? Mood.Laughing : Mood.Blinking,
        };
    });

    /// <summary>Swings an arm, and lets go of something at <see cref="LetsGo"/>.</summary>
    public static readonly Act Throw = new(1.1f, static (time, side) =>
    {
        var (back, forth) = (Held(time, 0, LetsGo, 0.14f), Held(time, LetsGo - 0.06f, 1, 0.16f));
        return new Pose(0.09f * forth - 0.07f * back, 0, side * (9 * back - 12 * forth))
        {
            Look = side * MathF.Max(back, forth),
            Left = side < 0 ? 120 * forth - 20 * back : 0,
            Right = side < 0 ? 0 : 12 * forth - 90 * back,
            Mood = forth > 0.5f ? Mood.Laughing : Mood.Awake,
        };
    });

    public const float LetsGo = 0.36f;

    /// <summary>Flails with both arms. After the fall, it shakes its head.</summary>
    public static readonly Act Fall = new(2.2f, static (time, _) =>
    {
        var (falls, dazed) = (Held(time, 0, 1.4f, 0.12f), Held(time, 1.3f, 2.2f));
        return new Pose(-0.05f * dazed, 0, 0)
        {
            Nod = 9 * dazed * Swing(time, 0.4f),
            Left = falls * (95 + 25 * Swing(time, 0.22f)),
            Right = falls * (-10 - 25 * Swing(time, 0.22f)),
            Mood = Mood.Frightened,
        };
    });

    /// <summary>Stands on tiptoe, and shakes its folded paws.</summary>
    public static readonly Act Beg = new(1.7f, static (time, side) =>
    {
        var (down, up) = (Held(time, 0, 0.34f, 0.16f), Held(time, 0.2f, 1.6f));
        return new Pose(up * (0.06f + 0.03f * Swing(time, 0.32f)) - 0.09f * down, 0, side * -4 * up)
        {
            Nod = side * 9 * up,
            Paws = up * Swing(time - 0.05f, 0.32f),
        };
    });

    /// <summary>Takes a deep breath, and then bursts into tears.</summary>
    public static readonly Act Sob = new(2.3f, static (time, side) =>
    {
        var (breath, sobs) = (Held(time, 0, 0.7f, 0.3f), Held(time, 0.5f, 2, 0.16f));
        return new Pose(0.07f * breath - sobs * (0.045f + 0.025f * Swing(time, 0.3f)), 0, side * 2 * sobs)
        {
            Nod = side * (8 * sobs - 4 * breath),
            Mood = sobs > 0.5f ? Mood.Blinking : Mood.Awake,
        };
    });

    /// <summary>His head tilts to one side, and to the other.</summary>
    public static readonly Act Wonder = new(2.6f, static (time, side) =>
    {
        var (first, second) = (Held(time, 0.1f, 1.3f), Held(time, 1.2f, 2.5f));
        var tilt = side * (first - second);
        return new Pose(0.04f * MathF.Abs(tilt) - 0.04f * Held(time, 0, 0.3f, 0.14f), 0, 3 * tilt) { Nod = 11 * tilt };
    });

    /// <summary>Shakes itself like a wet dog.</summary>
    public static readonly Act ShakeOff = new(1.6f, static (time, side) =>
    {
        var (down, shakes) = (Held(time, 0, 1.3f), Held(time, 0.24f, 1.25f));
        return new Pose(0.07f * Held(time, 1.1f, 1.6f) - 0.08f * down, 0, 6 * shakes * Swing(time, 0.2f))
        {
            Nod = -13 * shakes * Swing(time - 0.05f, 0.2f),
            Left = side * 60 * shakes * Swing(time, 0.2f),
            Mood = shakes > 0.3f ? Mood.Blinking : Mood.Awake,
        };
    });

    /// <summary>With each breath, the head sinks, until the animal wakes up with a start.</summary>
    public static readonly Act Doze = new(3.4f, static (time, side) =>
    {
        var (breath, nods) = (Held(time, 0, 2.6f, 1.2f), Grown(time, 0.9f, 2.6f) * (1 - Grown(time, 2.65f, 2.85f)));
        return new Pose(0.05f * breath - 0.03f * nods + 0.05f * Held(time, 2.65f, 3.3f, 0.18f), 0, side * 3 * nods) { Nod = side * 12 * nods };
    });

    /// <summary>A fire that never stands still.</summary>
    public static readonly Act Flicker = new(
        1.8f, static (time, _) => new Pose(0.035f * Swing(time, 0.6f) + 0.02f * Swing(time, 0.36f), 0, 2.5f * Swing(time, 0.9f)));

    /// <summary>For places with room above, and nothing to fall off.</summary>
    public static readonly Act[] InTheOpen = [Rejoice, Call, Laugh, Dance, Peek, Stretch];

    /// <summary>Acts in which the feet stay in place.</summary>
    public static readonly Act[] OnTheSpot = [Laugh, Call, Stretch, Peek];

    /// <summary>Rises from 0 to 1 in the middle of the way, and falls back.</summary>
    private static float Arc(float way) => way is > 0 and < 1 ? 4 * way * (1 - way) : 0;

    private static Pose Jump(float time, float height, float lean)
    {
        var stretch = Theme.Hop.StretchAt(time);
        return new Pose(stretch, height * Theme.Hop.HeightAt(time), lean * stretch);
    }

    /// <summary>Rises from 0 to 1, stays there, and falls back.</summary>
    public static float Held(float time, float from, float until, float change = 0.22f) =>
        Grown(time, from, from + change) * (1 - Grown(time, until - change, until));

    private static float Grown(float time, float from, float until)
    {
        var way = Math.Clamp((time - from) / (until - from), 0, 1);
        return way * way * (3 - 2 * way);
    }

    private static float Swing(float time, float seconds) => MathF.Sin(time / seconds * MathF.Tau);
}
