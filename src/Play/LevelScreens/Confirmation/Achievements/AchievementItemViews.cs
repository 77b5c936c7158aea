/*
 * Builds the pictures that show what giving up would cost. Each static method with a Template
 * attribute makes one variant under the name by which an achievement's asset asks for it. Init
 * then fills the finished view with that achievement's data, and ignores data of another kind.
 */
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>A picture with an amount.</summary>
public sealed class GoldenTilesAreYouSureContentItemView : Component, IAreYouSureContentItemView
{
    private const float Size = 190;

    private readonly LocalizedText goldenTilesAmountText;

    /// <summary>
    /// One layout serves coins, packs and tiles, which differ only in their icon. The label starts
    /// empty and gets its text in Init.
    /// </summary>
    private GoldenTilesAreYouSureContentItemView(string icon) =>
        Group(Size, Size + 60, Icon(icon, Size - 24).Top(0), goldenTilesAmountText = Label("", Number.At(70), Size + 20).Bottom(-8)).With(this);

    [Template("AYS_Coins")]
    public static GoldenTilesAreYouSureContentItemView Coins() => new("coin");

    [Template("AYS_CardPacks")]
    public static GoldenTilesAreYouSureContentItemView CardPacks() => new("cards");

    [Template(GoldenTilesAreYouSureAchievement.Template)]
    public static GoldenTilesAreYouSureContentItemView GoldenTiles() => new("token");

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

    /// <summary>
    /// The item at index i stands for step i + 1. Init relies on this order.
    /// </summary>
    private readonly List<SceneObject> items = [];

    /// <summary>
    /// Builds all steps at once, with gifts that grow up to full size. With three steps, the
    /// factors are 0.8, 0.9 and 1, so the icons measure 132.8, 149.4 and 166. The multiplication by
    /// 0.3f comes first, which keeps the division from being one of integers.
    /// </summary>
    private LevelWinStreakAreYouSureContentItemView(int steps)
    {
        var group = Group(Size, Size + 60).With(this);
        for (var step = 1; step <= steps; step++)
        {
            items.Add(Group(
                Size, Size + 60, Icon("gift", (Size - 24) * (0.7f + 0.3f * step / steps)).At(0, 38),
                Label($"{step}/{steps}", Number.At(70), Size).Bottom(-8)));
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
        // At most one step stays visible: a progress of 2 shows "2/3" or "2/5". Zero, or a number
        // above the steps, hides them all.
        foreach (var (i, item) in items.Index())
            item.Active = data.InitialProgress == i + 1;
    }
}
