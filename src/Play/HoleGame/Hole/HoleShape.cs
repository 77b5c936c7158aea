using Nelvora.Engine.Boards;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Floor;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>Draws the hole where its object is, as large as that is scaled, with its light above it.</summary>
public sealed class HoleShape(float baseRadius) : Component, IAfterFrame
{
    private const float Breath = 0.12f, BreathSeconds = 2.4f;

    /// <summary>How far the rim swells outwards with a bite. More bites only hold it: a player measures everything against the hole.</summary>
    private const float Swelling = 0.045f, HeldSeconds = 0.06f, SecondsToSwell = 0.02f, SecondsToCalm = 0.05f;

    private SpotLight? _shown;
    private float _swelling, _held;

    /// <summary>How bright the light over the hole is, and how far it reaches.</summary>
    public float LightIntensity { get; set; }
    public float LightRange { get; set; }

    /// <summary>True until the player's first touch. The rim breathes during that time.</summary>
    public bool IsWaiting { get; set; } = true;

    /// <summary>Lets the rim swell, since something falls in.</summary>
    public void Swallow() => _held = HeldSeconds;

    public void AfterFrame()
    {
        var board = GameHost.Current.Part<BoardRenderer>();
        board.SetHole(Transform.Position with { Y = 0 }, baseRadius * Transform.Scale.X);
        var clock = GameHost.Current.Clock;
        var (goal, seconds) = _held > 0 ? (Swelling, SecondsToSwell) : (0, SecondsToCalm);
        _held -= clock.Delta;
        _swelling = IsWaiting
            ? Breath * (0.5f - 0.5f * MathF.Cos((float)(clock.Now % BreathSeconds / BreathSeconds) * MathF.Tau))
            : goal + (_swelling - goal) * MathF.Exp(-clock.Delta / seconds);
        board.RimGrowth = _swelling;
        // If the lamp now lights something else that the player is to see, leave it there.
        if (board.Lamp != _shown)
            return;
        _shown = board.Lamp = new SpotLight(Transform.Position + new Vector3(0, LightRange, 0), Transform.Position)
        {
            Angle = 50,
            Strength = LightIntensity,
            Surroundings = 0.998f,
        };
    }

    protected override void OnDisable()
    {
        var board = GameHost.Current.Part<BoardRenderer>();
        if (board.Lamp == _shown)
            board.Lamp = null;
        _shown = null;
        board.RimGrowth = 0;
    }
}

/// <summary>Opens the floor below the hole. Frames and physics steps don't come together, so it follows at the hole's own speed.</summary>
public sealed class HoleFloorOpening(Transform hole, Func<Body, bool> fits, Func<Body, bool> topples, Action<Body> onCaught)
    : Component, IEachFrame, IEachStep
{
    private const float CatchUp = 0.3f, Jump = 3;

    private HoleOpening? _opening;
    private Vector3 _lastPlace, _velocity;

    public float Radius { get; set; } = 1;

    public void EachFrame()
    {
        var seconds = GameHost.Current.Clock.Delta;
        _velocity = seconds > 0 ? (hole.Position - _lastPlace) / seconds : Vector3.Zero;
        _lastPlace = hole.Position;
    }

    public void EachStep()
    {
        var seconds = GameHost.Current.Part<PhysicsWorld>().FixedStep;
        _opening!.Radius += (Radius - _opening.Radius) * CatchUp;
        var place = _opening.Center + _velocity * seconds;
        var left = hole.Position - place;
        if (left.Length() > Jump)
            _opening.MoveTo(hole.Position, 0);
        else
            _opening.MoveTo(place + left * CatchUp, seconds);
    }

    protected override void OnEnable()
    {
        _opening = new HoleOpening(GameHost.Current.Part<PhysicsWorld>(), fits, BoardLayers.HoleGameProp, BoardLayers.HoleGameWorld)
        {
            Radius = Radius,
            Topples = topples,
        };
        _opening.Caught += onCaught;
        _opening.MoveTo(_lastPlace = hole.Position, 0);
    }

    protected override void OnDisable() => _opening?.Remove();
}
