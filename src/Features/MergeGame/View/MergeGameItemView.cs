using Nelvora.Engine;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.MergeGameEngine.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>An item on the board. For the game it is at its new place at once; the movement there is only shown.</summary>
internal sealed class MergeGameItemView
{
    public const float FlightSeconds = 0.45f, PopSeconds = 0.45f, Size = 134;
    private const float StarSize = 0.5f;

    private static readonly Color Pale = Color.White.Fade(0.55f);
    private static readonly Look LockedBed = Look.Of("bedLocked", "EFE8FD", "D8CBF6", "A48DE0", "B9A6EC");

    private readonly Image _picture;
    private readonly SceneObject _shadow, _lockedBed, _lock, _prize;
    private Tween<float>? _flight;
    private bool _isLeaving;

    /// <param name="name">The picture's name.</param>
    /// <param name="prize">The amount that the player gets for collecting it, as text.</param>
    /// <param name="glitters">Marks items that contain more than others.</param>
    /// <param name="bed">The size of a place on the board.</param>
    public MergeGameItemView(string name, string prize, bool glitters, float bed)
    {
        _picture = Icon(name, Size);
        _lock = Icon("lock", 50).At(40, -38).Off();
        _prize = Label(prize, Number, Size).Bottom(-6);
        _shadow = Icon("liftShadow", Size).At(0, -0.56f * Size).Off();
        _lockedBed = Card(LockedBed, bed, bed).At(0, 0).Off();
        Part = Group(Size, Size, _shadow, _lockedBed, _picture, _lock, _prize);
        if (glitters)
        {
            var stars = Twinkles(Size / StarSize, Size / StarSize);
            stars.Transform.LocalScale = new Vector3(StarSize);
            Part.Add(stars);
        }
        Part.Name = name;
    }

    public SceneObject Part { get; }
    public BoardElementPosition? Place { get; private set; }

    /// <summary>The time from when the item is used up until it disappears, in seconds. It disappears with the last item that leaves it.</summary>
    public float? LeavesAfter { get; set; }

    private RectTransform Rect => Placing.RectOf(Part);

    /// <summary>An item under a hedge is invisible, and a locked one is pale.</summary>
    public void SetLockType(CellType type)
    {
        var (isVisible, isFree) = (type is CellType.Free or CellType.Locked, type == CellType.Free);
        if (Part.Active != isVisible)
            Part.Active = isVisible;
        _lock.Active = !isFree;
        _lockedBed.Active = !isFree;
        _prize.Active = isFree;
        _picture.Tint = isFree ? Color.White : Pale;
    }

    /// <summary>Shows that the item can't be moved yet.</summary>
    public void ShakeLock()
    {
        var motion = PartMotion.Of(_lock);
        motion.Wiggle(18, 0.5f);
        motion.Scale(1, 0.5f).From(new Vector2(1.5f)).Ease(Ease.OutBack);
    }

    public void StandAt(BoardElementPosition place, Vector2 point)
    {
        Place = place;
        Part.At(point.X, point.Y);
    }

    /// <summary>Starts at the visible position.</summary>
    public void PlayMoveScenario(BoardElementPosition place, Vector2 point, Action arrived)
    {
        _flight?.Complete();
        var seen = Rect.AnchoredPosition + Rect.MotionOffset;
        StandAt(place, point);
        Rise();
        _shadow.Active = false;
        var motion = PartMotion.Of(Part);
        motion.Scale(1, 0.2f);
        motion.Offset(Vector2.Zero, 0.25f).From(seen - point).Ease(Ease.OutCubic).Completed(arrived);
    }

    /// <summary>Throws the item onto its place, where it lands softly.</summary>
    /// <param name="start">The start of the flight.</param>
    /// <param name="delay">In seconds. Until then, it is invisible.</param>
    public void FlyFrom(Vector2 start, float delay)
    {
        if (delay > 0)
            Rect.MotionScale = Vector2.Zero;
        _flight = MergeFlight.Arc(Rect, start - Rect.AnchoredPosition, FlightSeconds).Delay(delay)
            .Completed(() => PartMotion.Of(Part).Scale(1, 0.3f).From(new Vector2(1.2f)).Ease(Ease.OutBack));
    }

    /// <summary>Shows the item as the result of a merge.</summary>
    public void PlayIntroWithScaleScenario() =>
        PartMotion.Of(Part).Scale(1, PopSeconds - 0.08f).From(new Vector2(0.2f)).Ease(Ease.OutBack, 2.6f).Delay(0.08f);

    /// <summary>Moves as if it throws something out.</summary>
    public void Toss()
    {
        if (!_isLeaving)
            PartMotion.Of(Part).Scale(1, 0.4f).From(new Vector2(1.25f)).Ease(Ease.OutBack);
    }

    /// <summary>Shows the item as being dragged.</summary>
    public void PlayDragStartScenario()
    {
        _flight?.Complete();
        Rise();
        _shadow.Active = true;
        PartMotion.Of(Part).Scale(1.4f, 0.15f).Ease(Ease.OutBack);
    }

    /// <summary>Moves the item with the finger and stops any other movement.</summary>
    public void Follow(Vector2 point) => PartMotion.Of(Part).Offset(point - Rect.AnchoredPosition, 0).Complete();

    /// <summary>Leans towards another item repeatedly, as a hint that they can be merged.</summary>
    public void ActivateHint(Vector2 way)
    {
        Rise();
        var motion = PartMotion.Of(Part);
        motion.Offset(Vector2.Normalize(way) * 18, 0.5f).Ease(Ease.InOutSine).Loop(-1, LoopMode.BackAndForth);
        motion.Scale(1.1f, 0.5f).Ease(Ease.InOutSine).Loop(-1, LoopMode.BackAndForth);
    }

    public void DeactivateHint()
    {
        var motion = PartMotion.Of(Part);
        motion.Offset(Vector2.Zero, 0.12f);
        motion.Scale(1, 0.12f);
    }

    /// <summary>Lets the item disappear: into the merged item, up to the prizes, or in place.</summary>
    public void Leave(Vector2 way, float seconds)
    {
        _isLeaving = true;
        _flight?.Kill();
        var motion = PartMotion.Of(Part);
        motion.Offset(way, seconds).Ease(Ease.InQuad);
        motion.Scale(0.2f, seconds).Ease(Ease.InQuad).Completed(Part.Destroy);
    }

    /// <summary>Moving items are drawn above the others.</summary>
    private void Rise() => Part.SiblingIndex = Part.Parent!.ChildCount - 1;
}
