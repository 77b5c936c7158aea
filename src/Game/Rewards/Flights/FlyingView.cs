using Modules.Reward.Scripts.Animations.LobbyAnimationConfigs;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Rewards.Flights;

/// <summary>One flight from a place to another.</summary>
/// <param name="Width">The width to which the picture is scaled; if null, it keeps its own size.</param>
public sealed record Flight(Vector3 Start, Vector3 End, float? Width, float Seconds)
{
    public float Delay { get; init; }
    public float LastScale { get; init; }

    /// <summary>When the picture begins to shrink, and for how long. If null, it shrinks during the second half of the way.</summary>
    public (float From, float Seconds)? Shrinking { get; init; }
    public SoundFxType? Sound { get; init; } = SoundFxType.LotusAppear;
    public bool IsBent { get; init; }

    /// <summary>Seconds for which the picture is shown before it flies.</summary>
    public float Rest { get; init; } = 0.02f;

    /// <summary>The place where the picture waits; without one, somewhere beside the start.</summary>
    public Vector3? Place { get; init; }

    /// <summary>The goal, if it may still be moving itself.</summary>
    public Transform? Goal { get; init; }

    /// <summary>The point from which the picture bursts to its waiting place. If null, it appears there.</summary>
    public Vector3? Origin { get; init; }
}

/// <summary>A picture on its way from where something was won to where it belongs. It lands at once when a level begins.</summary>
public abstract class FlyingView : UntilNextLevel
{
    /// <summary>A single reward is shown for this long before it flies.</summary>
    internal const float SecondsToSee = 0.35f;

    private const float Size = 130, BurstSeconds = 0.18f, BetweenBursts = 0.03f;

    /// <summary>The place of a heap above the hole, and the heap's width, in world units.</summary>
    private const float AboveHole = 1, HeapWidth = 0.32f;

    private const float GoldenAngle = 2.4f;

    /// <summary>The first coin of a heap lands as the last one leaves it.</summary>
    protected float SecondsOfHeap => BurstSeconds + CoinTiming.animationDuration;

    protected readonly Image spriteRenderer;
    protected readonly LocalizedText amountText;
    protected CollectibleAnimationOptions collectibleAnimationOptions = new();

    private readonly SceneObject _glow;

    protected FlyingView(string picture) => Group(Size, Size,
        _glow = Glow(Size * 2.4f).At(0, 0).SceneObject,
        new LightTail(Size * 0.5f),
        spriteRenderer = Icon(picture, Size).At(0, 0),
        amountText = Label("", Number.At(52), Size * 2).Bottom(-34)).With(this);

    protected ILobbyAnimationConfigService Timings { get; private set; } = null!;

    protected FlightConfig UsualTiming => Timings.GetDefaultRewardAnimationConfig();
    protected FlightConfig CoinTiming => Timings.GetCoinLobbyAnimationConfig();

    [Inject]
    public void Construct(ILobbyAnimationConfigService timings) => Timings = timings;

    public virtual void CloseAmountText() => amountText.Whole.Active = false;

    protected void Show(string picture) => spriteRenderer.Sprite = Picture(picture);

    protected void ShowAmount(string text)
    {
        amountText.Whole.Active = true;
        amountText.SetNonLocalizedText(text);
    }

    /// <summary>Pops up beside the start, hesitates, and is off.</summary>
    protected Sequence Fly(Flight flight, Action arrived)
    {
        var options = collectibleAnimationOptions;
        sequence?.Kill();
        // The coins of a heap are many and make no sound of their own.
        _glow.Active = flight.Sound != null;
        Transform.LocalScale = Vector3.One;
        var scale = flight.Width / WidthInWorld ?? 1;
        var place = flight.Place ?? flight.Start + options.PickDistance();
        Transform.Position = flight.Origin ?? place;
        Transform.LocalScale = new Vector3(options.startAnimationWithScale0 ? 0 : scale);
        var (from, seconds) = flight.Shrinking ?? (flight.Seconds / 2, flight.Seconds / 2);
        sequence = Move.Sequence().For(SceneObject).Append(Transform.ScaleTo(scale, options.scaleDuration).Ease(Ease.OutBack));
        if (flight.Origin != null)
            sequence.Insert(0, Transform.To(place, BurstSeconds).Ease(Ease.OutBack));
        sequence
            .Insert(flight.Rest, WayOf(flight, place))
            .Insert(flight.Rest + from, Transform.ScaleTo(scale * flight.LastScale, seconds));
        if (flight.Sound is { } sound)
            sequence.InsertCall(flight.Rest, () => SoundManager.Instance?.PlaySoundFx(sound, 0, isLooping: false));
        return sequence.Delay(flight.Delay).Completed(arrived);
    }

    /// <summary>Returns a coin's place relative to the heap's middle. The coins are spread evenly.</summary>
    internal static Vector2 PlaceInHeap(int order)
    {
        var (sin, cos) = MathF.SinCos(order * GoldenAngle);
        return MathF.Sqrt(order + 0.5f) * new Vector2(cos, sin);
    }

    /// <summary>Coins burst out, and leave one after the other.</summary>
    /// <param name="flight">The way of the whole heap.</param>
    /// <param name="order">In which they leave.</param>
    /// <param name="isFromHole">Each coin comes out of the lobby's hole and flies on at once. Otherwise all burst out of their picture together, and
    /// each hangs there until its turn.</param>
    protected Flight InHeap(Flight flight, int order, bool isFromHole)
    {
        var middle = flight.Start + collectibleAnimationOptions.UsualDistance;
        var betweenStarts = CoinTiming.delayBetweenSameRewardTypes;
        var betweenBursts = isFromHole ? betweenStarts : BetweenBursts;
        return flight with
        {
            Sound = null,
            IsBent = true,
            Origin = isFromHole ? middle - new Vector3(0, AboveHole, 0) : middle,
            Place = middle + HeapWidth * new Vector3(PlaceInHeap(order), 0),
            Delay = flight.Delay + betweenBursts * order,
            Rest = BurstSeconds + MathF.Max(betweenStarts - betweenBursts, 0) * order,
        };
    }

    private float WidthInWorld => SizeOf(Placing.RectOf(this)).X;

    /// <summary>Width and height in the world.</summary>
    internal static Vector2 SizeOf(RectTransform rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        return new Vector2(corners[2].X - corners[0].X, corners[2].Y - corners[0].Y);
    }

    private Movement WayOf(Flight flight, Vector3 start)
    {
        // A picture that has burst out of something doesn't hesitate again.
        var curve = flight.Origin == null ? collectibleAnimationOptions.animationCurve : collectibleAnimationOptions.burstCurve;
        if (flight.Goal is { } goal)
            return Move.Value(0, 1, flight.Seconds, share => Transform.Position = Vector3.Lerp(start, goal.Position, share)).Ease(curve);
        if (!flight.IsBent)
            return Transform.To(flight.End, flight.Seconds).Ease(curve);
        var aside = (start + flight.End) / 2 + new Vector3(collectibleAnimationOptions.curveXPosition, 0, 0);
        return Transform.Along(MotionPath.CatmullRom(start, aside, flight.End), flight.Seconds).Ease(curve);
    }
}
