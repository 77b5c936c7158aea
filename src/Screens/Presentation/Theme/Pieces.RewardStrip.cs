using UI;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>Prizes in a row on a violet strip, joined by a bar up to what has been reached.</summary>
    /// <param name="height">More than usual where something lies over its edges.</param>
    public static RewardStrip RewardStrip(float width, float height = 172) => new(width, height, isLarge: false);

    /// <summary>For windows that are all about the prizes. The amounts stand below them.</summary>
    public static RewardStrip LargeRewardStrip(float width) => new(width, 424, isLarge: true);
}

/// <summary>A prize on a <see cref="RewardStrip"/>: its picture and amount. If steps are counted, it stands above its step.</summary>
/// <param name="Icon">The picture's name.</param>
/// <param name="Amount">The amount below the picture. A small strip that counts steps leaves it out, since it
/// could be taken for another step.</param>
/// <param name="Explain">Called by a tap, until the prize is reached.</param>
/// <param name="IsRecord">True if the player has come this far before.</param>
/// <param name="Chest">The paint of a chest that is shown instead of the picture.</param>
/// <param name="Step">The step's number on the line; 0 if steps aren't counted.</param>
public readonly record struct Prize(
    string Icon, string Amount, Action<SceneObject>? Explain = null, bool IsRecord = false, ChestPaint? Chest = null, int Step = 0);

public sealed class RewardStrip : Component
{
    private const float Slot = 128, Margin = 64, WayBehind = 84, NumberBeside = 84, PictureBeside = 92;

    private readonly float _width;
    private readonly bool _isLarge;
    private readonly SceneObject _slots;

    internal RewardStrip(float width, float height, bool isLarge)
    {
        _width = width;
        _isLarge = isLarge;
        _slots = Pieces.Group(width, height);
        var strip = Pieces.Group(width, height, _slots);
        strip.Add(new Image { Sprite = Surfaces.Strip(74), Mode = ImageMode.Sliced });
        strip.Add(this);
    }

    /// <summary>The numbers' discs, and how far their middles are from the strip's.</summary>
    private (float Size, float Line) Steps => _isLarge ? (100, -138) : (84, -58);

    /// <summary>The prize that the player is at.</summary>
    public SceneObject? Next { get; private set; }

    /// <summary>Shows the prizes. The first ones are reached, and the next one is the player's present goal.</summary>
    public void Show(ReadOnlySpan<Prize> prizes, int reached)
    {
        Clear();
        var pitch = prizes.Length > 1 ? (_width - 2 * Margin - Slot) / (prizes.Length - 1) : 0;
        var line = prizes.Length > 0 && prizes[0].Step > 0 ? Steps.Line : 0;
        // If the strip doesn't begin with the first step, a line leads in from the left.
        if (reached > 0 && prizes[0].Step > 1)
            _slots.Add(Link(WayBehind, isReached: true).At((Slot - WayBehind - _width) / 2 + Margin, line));
        for (var i = 1; i < prizes.Length; i++)
            _slots.Add(Link(pitch, i < reached).At((i - (prizes.Length) / 2f) * pitch, line));
        for (var i = 0; i < prizes.Length; i++)
        {
            var slot = prizes[i].Step > 0 ? CountedSlot(prizes[i], i - reached) : SlotFor(prizes[i], i - reached);
            _slots.Add(slot.At((i - (prizes.Length - 1) / 2f) * pitch, 0));
            if (i == reached)
                Next = slot;
        }
    }

    /// <summary>
    /// Shows the way from the last prize to the next one, with a place for each win between them. The next prize stands
    /// beside its step, so that the strip can be low.
    /// </summary>
    /// <param name="title">The words above the way.</param>
    /// <param name="next">Null if there is no further prize.</param>
    /// <param name="steps">The number of steps that the player has taken.</param>
    /// <param name="from">The step at which the player got the last prize.</param>
    public void ShowWay(string title, Prize? next, int steps, int from)
    {
        const float edge = 24, mark = 98, hidden = 30, place = 40, line = -21, titleLine = 21;
        Clear();
        var (left, right) = (edge + mark - _width / 2, _width / 2 - edge - (next == null ? 0 : NumberBeside + PictureBeside));
        var (taken, all) = next is { } prize ? (steps - from, prize.Step - from) : (1, 1);
        var pitch = (right - left) / all;
        _slots.Add(Link(right - left + 2 * hidden, isReached: next == null, Pieces.Orange).At((left + right) / 2, line));
        if (taken > 0 && taken < all)
            _slots.Add(Link(taken * pitch + hidden, isReached: true, Pieces.Orange).At(left + (taken * pitch - hidden) / 2, line));
        var size = MathF.Min(place, pitch * 0.8f);
        for (var i = 1; i < all; i++)
            _slots.Add(Pieces.Layer(Pieces.DiscArt(i <= taken ? Pieces.Orange : Pieces.Dark), size, size).At(left + pitch * i, line));
        _slots.Add(Pieces.Label(title, Pieces.SmallWords, right - left - 2 * edge).At((left + right) / 2, titleLine));
        if (next is { } ahead)
            _slots.Add(BesideStep(ahead).At(right + (NumberBeside + PictureBeside) / 2, 0));
        _slots.Add(BurningNumber(steps, mark).At(left - mark / 2, -10));
    }

    private void Clear()
    {
        while (_slots.ChildCount > 0)
            _slots.Child(0).DestroyNow();
        Next = null;
    }

    private SceneObject Link(float length, bool isReached, Look? look = null)
    {
        var height = _isLarge ? 40 : 30;
        var (link, filled) = (Pieces.Group(length, height), Pieces.Group(length, height - 8).At(0, 0));
        link.Add(new Image { Sprite = Surfaces.Sunk(Pieces.Dark, 6), Mode = ImageMode.Sliced });
        link.Add(filled);
        filled.Add(new CommonSlicedFilledImage { sprite = Surfaces.Filling(look ?? Pieces.Green, height - 8), fillAmount = isReached ? 1 : 0 });
        return link;
    }

    private static Look LookOf(int ahead) => ahead < 0 ? Pieces.Gold : ahead == 0 ? Pieces.Cream : Pieces.Sky;

    private static SceneObject SlotFor(Prize prize, int ahead)
    {
        var hasAmount = prize.Amount.Length > 0 && ahead >= 0;
        var size = hasAmount ? 66 : 78;
        var slot = Pieces.Card(LookOf(ahead), Slot, Slot, PictureOf(prize, size).At(0, hasAmount ? 23 : 2));
        if (hasAmount)
            slot.Add(Pieces.Label(prize.Amount, Pieces.Ink, Slot - 20).At(0, -35));
        else if (ahead < 0)
            slot.Add(Pieces.Icon("check", 46).At(46, -46));
        Explain(slot, prize, ahead);
        return slot;
    }

    private static SceneObject BesideStep(Prize prize)
    {
        var slot = Pieces.Group(NumberBeside + PictureBeside, NumberBeside,
            BurningNumber(prize.Step, NumberBeside, isAhead: true).Left(0),
            Lit(PictureOf(prize, PictureBeside), PictureBeside).Right(0));
        Explain(slot, prize, ahead: 0);
        return slot;
    }

    /// <summary>
    /// How far the player is. Where the next prize is, the flame is pale: a bare number beside coins could be taken for their amount.
    /// </summary>
    private static SceneObject BurningNumber(int steps, float size, bool isAhead = false)
    {
        var fire = Pieces.Flame(size * 1.5f);
        if (isAhead)
            Placing.RectOf(fire).MotionAlpha = 0.6f;
        var flame = Pieces.Group(size, size, fire.At(0, size * 0.235f));
        flame.Add(Pieces.Label($"{steps}", Pieces.Number.On(Pieces.Orange).At(size * 0.59f), size - 8).At(0, size * -0.08f));
        return flame;
    }

    /// <summary>The numbers are on the line, and only prizes above it, so that they can't be confused.</summary>
    private SceneObject CountedSlot(Prize prize, int ahead)
    {
        var (step, line) = Steps;
        var face = ahead < 0
            ? BurningNumber(prize.Step, step)
            : Pieces.Plate(Surfaces.Card(LookOf(ahead), step / 2), step, step, Pieces.Label($"{prize.Step}", Pieces.Ink.At(step * 0.6f), step - 8));
        if (prize.IsRecord)
            face.Add(Pieces.Icon("crown", step * 0.62f).At(step * 0.36f, step * 0.46f).Turn(-18));
        var slot = _isLarge ? LargeSlot(prize, face.At(0, line), isReached: ahead < 0) : SmallSlot(prize, face.At(0, line));
        Explain(slot, prize, ahead);
        return slot;
    }

    /// <summary>Each prize has a plate, which holds its amount too.</summary>
    private static SceneObject LargeSlot(Prize prize, SceneObject face, bool isReached)
    {
        const float width = 200, height = 390, middle = 62, plate = 188, plateHeight = 236, small = 136, large = 160, mark = 104;
        var slot = Pieces.Group(width, height);
        if (prize.Icon.Length > 0)
        {
            var hasAmount = prize.Amount.Length > 0;
            var card = Pieces.Card(Pieces.Cream, plate, plateHeight, PictureOf(prize, hasAmount ? small : large).At(0, hasAmount ? 34 : 4));
            if (hasAmount)
                card.Add(Pieces.Label(prize.Amount, Pieces.Ink.At(62), plate - 20).At(0, -70));
            slot.Add(card.At(0, middle));
        }
        else
        {
            // Nothing is missing there: that win only keeps the fire burning.
            var fire = isReached ? Pieces.Icon("check", mark).SceneObject : Pieces.Flame(mark * 1.3f);
            Placing.RectOf(fire).MotionAlpha = isReached ? 1 : 0.4f;
            slot.Add(Pieces.Card(Pieces.Hollow, plate, plateHeight, fire.At(0, 0)).At(0, middle));
        }
        slot.Add(face);
        return slot;
    }

    /// <summary>The prize stands above the middle of its step.</summary>
    private static SceneObject SmallSlot(Prize prize, SceneObject face)
    {
        const float size = 88, above = 36;
        var slot = Pieces.Group(Slot, Slot, face);
        if (prize.Icon.Length > 0)
            slot.Add(Lit(PictureOf(prize, size), size).At(0, above));
        return slot;
    }

    /// <summary>A violet chest would be lost on the violet strip.</summary>
    private static SceneObject Lit(SceneObject picture, float size) =>
        Pieces.Group(size, size, Pieces.Backlight(size * 1.35f).At(0, 0), picture.At(0, 0));

    private static SceneObject PictureOf(Prize prize, float size) =>
        prize.Chest is { } paint ? Pieces.SmallChest(size, paint) : Pieces.Icon(prize.Icon, size).SceneObject;

    private static void Explain(SceneObject slot, Prize prize, int ahead)
    {
        if (ahead >= 0 && prize.Explain is { } explain)
            Pieces.Pressable(slot, prize.Icon, () => explain(slot));
    }
}
