using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>A picture with an amount.</summary>
public sealed class GoldenTilesAreYouSureContentItemView : Component, IAreYouSureContentItemView
{
    private const float Size = 190;

    private readonly LocalizedText goldenTilesAmountText;

    /// <param name="name">For a picture that means several things.</param>
    private GoldenTilesAreYouSureContentItemView(string icon, string? name = null)
    {
        var group = Group(Size, Size + 60, Icon(icon, Size).Top(0), goldenTilesAmountText = Label("", Number.At(70), Size + 40).Bottom(0)).With(this);
        if (name != null)
            group.Add(Tag(name, Size, Pink, 56).Top(-34).Whole);
    }

    [Template("AYS_Coins")]
    public static GoldenTilesAreYouSureContentItemView Coins() => new("coin");

    [Template("AYS_CardPacks")]
    public static GoldenTilesAreYouSureContentItemView CardPacks() => new("cards");

    [Template(GoldenTilesAreYouSureAchievement.Template)]
    public static GoldenTilesAreYouSureContentItemView GoldenTiles() => new("token");

    [Template(WinStreakAreYouSureAchievement.Template)]
    public static GoldenTilesAreYouSureContentItemView WinStreak() => new("flame", "Win streak");

    public void Init(IAreYouSureContentItemData itemData)
    {
        if (itemData is GoldenTilesAreYouSureContentItemData data)
            goldenTilesAmountText.SetNonLocalizedText($"X{data.Amount}");
    }
}

/// <summary>The present that the streak has reached.</summary>
public sealed class LevelWinStreakAreYouSureContentItemView : Component, IAreYouSureContentItemView
{
    private const float Size = 190;

    private readonly List<SceneObject> items = [];

    private LevelWinStreakAreYouSureContentItemView(int steps)
    {
        var group = Group(Size, Size + 60, Tag("Lucky start", Size, Pink, 56).Top(-34).Whole).With(this);
        for (var step = 1; step <= steps; step++)
        {
            items.Add(Group(Size, Size + 60, Icon("gift", Size * (0.7f + 0.3f * step / steps)).Top(0), Label($"{step}/{steps}", Number.At(70), Size).Bottom(0)));
            group.Add(items[^1]);
        }
    }

    [Template(LevelWinStreakAreYouSureAchievement.Template + "3")]
    public static LevelWinStreakAreYouSureContentItemView OfThree() => new(3);

    [Template(LevelWinStreakAreYouSureAchievement.Template + "5")]
    public static LevelWinStreakAreYouSureContentItemView OfFive() => new(5);

    public void Init(IAreYouSureContentItemData itemData)
    {
        if (itemData is not LevelWinStreakAreYouSureContentItemData data)
            return;
        foreach (var (i, item) in items.Index())
            item.Active = data.InitialProgress == i + 1;
    }
}
