using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using UI;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>Prizes in a row on a violet strip, joined by a bar up to what has been reached.</summary>
    public static RewardStrip RewardStrip(float width) => new(width);
}

/// <summary>A prize of a <see cref="RewardStrip"/>: its picture, and how many of it. Without a picture it is only a step on the way, with its number.</summary>
/// <param name="Icon">Its name.</param>
/// <param name="Amount">Written below.</param>
/// <param name="Explain">Called by a tap, until the prize is reached.</param>
/// <param name="IsPlace">No prize, but where the player stands.</param>
/// <param name="IsRecord">The player has come this far once.</param>
public readonly record struct Prize(string Icon, string Amount, Action<SceneObject>? Explain = null, bool IsPlace = false, bool IsRecord = false);

public sealed class RewardStrip : Component
{
    private const float Height = 172, Slot = 116, Step = 64, Margin = 52;

    private readonly float _width;
    private readonly SceneObject _slots;

    internal RewardStrip(float width)
    {
        _width = width;
        _slots = Pieces.Group(width, Height);
        var strip = Pieces.Group(width, Height, _slots);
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
        var isTaken = ahead < 0 && !prize.IsPlace;
        var hasAmount = !isTaken && prize.Amount.Length > 0;
        var slot = Pieces.Card(look, Slot, Slot, hasAmount ? Pieces.Icon(prize.Icon, 64).At(0, 18) : Pieces.Icon(prize.Icon, 80).At(0, 2));
        if (isTaken)
            slot.Add(Pieces.Icon("check", 46).At(40, -40));
        if (hasAmount)
            slot.Add(Pieces.Label(prize.Amount, Pieces.SmallWords.At(38), Slot - 10).At(0, -33));
        if (ahead >= 0 && prize.Explain is { } explain)
            Pieces.Pressable(slot, prize.Icon, () => explain(slot));
        return slot;
    }
}
