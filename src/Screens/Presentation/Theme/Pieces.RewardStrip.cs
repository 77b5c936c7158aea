using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Motion;
using UI;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>Prizes in a row on a violet strip, joined by a bar up to what has been reached.</summary>
    /// <param name="height">More than usual where something lies over its edges.</param>
    public static RewardStrip RewardStrip(float width, float height = 172) => new(width, height);
}

/// <summary>A prize of a <see cref="RewardStrip"/>: its picture, and how many of it. Without a picture it is only a step on the way, with its number.</summary>
/// <param name="Icon">Its name.</param>
/// <param name="Amount">Written below.</param>
/// <param name="Explain">Called by a tap, until the prize is reached.</param>
/// <param name="IsPlace">No prize, but where the player stands.</param>
/// <param name="IsRecord">The player has come this far once.</param>
/// <param name="Chest">How a chest is painted, in place of the picture.</param>
public readonly record struct Prize(string Icon, string Amount, Action<SceneObject>? Explain = null, bool IsPlace = false, bool IsRecord = false, ChestPaint? Chest = null);

public sealed class RewardStrip : Component
{
    private const float Slot = 116, Step = 64, Margin = 52;

    private readonly float _width;
    private readonly SceneObject _slots;

    internal RewardStrip(float width, float height)
    {
        _width = width;
        _slots = Pieces.Group(width, height);
        var strip = Pieces.Group(width, height, _slots);
        strip.Add(new Image { Sprite = Surfaces.Strip(74), Mode = ImageMode.Sliced });
        strip.Add(this);
    }

    /// <summary>The prize that the player is at.</summary>
    public SceneObject? Next { get; private set; }

    /// <summary>The first ones have been reached; the next one is what the player is at.</summary>
    public void Show(ReadOnlySpan<Prize> prizes, int reached)
    {
        while (_slots.ChildCount > 0)
            _slots.Child(0).DestroyNow();
        var pitch = prizes.Length > 1 ? (_width - 2 * Margin - Slot) / (prizes.Length - 1) : 0;
        for (var i = 1; i < prizes.Length; i++)
            _slots.Add(Link(pitch, i <= reached).At((i - (prizes.Length) / 2f) * pitch, 0));
        Next = null;
        for (var i = 0; i < prizes.Length; i++)
        {
            var slot = SlotFor(prizes[i], i - reached).At((i - (prizes.Length - 1) / 2f) * pitch, 0);
            if (prizes[i].IsRecord)
                slot.Add(Pieces.Icon("crown", 50).At(-44, 50));
            _slots.Add(slot);
            if (i == reached)
                Next = slot;
        }
    }

    /// <summary>What the player is at fills with gold from below: it is reached.</summary>
    public async Task FillNext(float seconds)
    {
        if (Next == null)
            return;
        var size = Placing.RectOf(Next).SizeDelta;
        var gold = new CommonSlicedFilledImage { sprite = Surfaces.Card(Pieces.Gold, size.X > Step ? 36 : Step / 2), fillDirection = FillDirection.Up, fillAmount = 0 };
        var filling = Pieces.Group(size.X, size.Y).At(0, 0);
        filling.Add(gold);
        Next.Add(filling);
        // Below the picture.
        filling.SiblingIndex = 0;
        await Move.Value(0, 1, seconds, value => gold.fillAmount = value).For(filling);
    }

    private static SceneObject Link(float length, bool isReached)
    {
        var link = Pieces.Group(length, 30);
        link.Add(new Image { Sprite = Surfaces.Sunk(Pieces.Dark, 6), Mode = ImageMode.Sliced });
        if (isReached)
            link.Add(Pieces.Group(length, 22).At(0, 0)).Child(0).Add(new CommonSlicedFilledImage { sprite = Surfaces.Filling(Pieces.Green, 22) });
        return link;
    }

    private static SceneObject SlotFor(Prize prize, int ahead)
    {
        var look = ahead < 0 ? Pieces.Gold : ahead == 0 ? Pieces.Cream : Pieces.Sky;
        if (prize.Icon.Length == 0)
            return Pieces.Plate(Surfaces.Card(look, Step / 2), Step, Step, Pieces.Label(prize.Amount, Pieces.Ink.At(32), Step));
        var hasAmount = prize.Amount.Length > 0 && (ahead >= 0 || prize.IsPlace);
        var size = hasAmount ? 66 : 78;
        var slot = Pieces.Card(look, Slot, Slot, (prize.Chest is { } paint ? Pieces.SmallChest(size, paint) : Pieces.Icon(prize.Icon, size).SceneObject).At(0, hasAmount ? 20 : 2));
        if (hasAmount)
            slot.Add(Pieces.Label(prize.Amount, Pieces.Number.At(44), Slot + 10).At(0, -34));
        else if (ahead < 0)
            slot.Add(Pieces.Icon("check", 46).At(40, -40));
        if (ahead >= 0 && prize.Explain is { } explain)
            Pieces.Pressable(slot, prize.Icon, () => explain(slot));
        return slot;
    }
}
