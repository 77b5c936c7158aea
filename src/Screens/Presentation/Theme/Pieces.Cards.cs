using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    public const float CardWidth = 300, CardHeight = 414;

    /// <summary>A face that takes any colour as its tint.</summary>
    public static readonly Look Blank = Look.Of("blank", "FFFFFF", "D9D9DE", "A8A8B4", "6E6E80");

    /// <summary>Where a card is still missing.</summary>
    private static readonly Look Slot = Look.Of("slot", "F3E8D2", "E9D9BB", "D6C097", "CFB88C");

    /// <summary>From a plain card to the most precious one.</summary>
    private static readonly Look[] Rarities = [Grey, Green, Blue, Violet, Gold with { Name = "goldCard", Rim = Orange.Rim }];

    /// <summary>The frame of a collector's card: its colour and its stars tell from afar how rare it is, 1 to 5.</summary>
    public static SceneObject CardFrame(int rarity)
    {
        const float star = 46, pitch = 43;
        var frame = Card(Rarities[rarity - 1], CardWidth, CardHeight);
        for (var i = 0; i < rarity; i++)
            frame.Add(Icon("star", star).Bottom(16, (i - (rarity - 1) / 2f) * pitch));
        return frame;
    }

    public static SceneObject CardSlot() => Card(Slot, CardWidth, CardHeight);

    /// <summary>A name on a ground of any colour.</summary>
    public static SceneObject TintedPlate(Color color, float width, float height)
    {
        var plate = Plate(Surfaces.Card(Blank, 22), width, height);
        plate.Get<Image>()!.Tint = color;
        return plate;
    }
}
