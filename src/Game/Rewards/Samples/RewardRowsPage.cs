/*
 * Builds a sample screen with a row of three rewards, a collection of gifts, and a small chest for
 * each value of ChestType. The constructor lays out the screen and connects a tooltip service to a
 * popup service that uses the page itself as its container. OnStart then starts the tooltip
 * service, fills both holders and, after a short wait, opens the first tooltip. The tooltip
 * service is driven by EachFrame for as long as the page runs.
 */
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Rewards.Samples;

/// <summary>Rows of rewards whose chests and packs can be pressed, every gift, and every kind of chest.</summary>
internal sealed class RewardRowsPage : Component, IEachFrame, IPopupsContainer
{
    private readonly TooltipService _tooltips;
    private readonly RewardsHolderView _row = new() { PictureSize = 190 }, _gifts = new(1040) { PictureSize = 112 };

    private RewardRowsPage()
    {
        var logger = new EditorLogger();
        var popups = new PopupService(AssetManager.OfShippedContent(logger), new MetricsReporterSubstitute(), logger);
        popups.AssignPopupsContainer(this);
        _tooltips = new TooltipService(popups, logger);
        Screen(
            DaySky(),
            Ribbon("Rewards", 800, Orange).Top(70),
            Card(Cream, 1000, 320, _row.At(0, 10)).Top(560),
            _gifts.Top(960),
            SamplePieces.Wrapping(22, [.. Enum.GetValues<ChestType>().Select(static type => SmallChest(150, ChestPaints.Of(type)))]).Top(1740))
            .With(this);
    }

    [Sample("rewards")]
    public static SceneObject Create() => new RewardRowsPage().Whole;

    public SceneObject Anchor => SceneObject;

    public void EachFrame() => _tooltips.Tick();

    protected override void OnStart()
    {
        _tooltips.InitializeAsync().Forget();
        // Ties the service's shutdown to the end of the page that started it.
        AtEnd(() => _tooltips.DeinitializeAsync().Forget());
        _row.SetRewards(new([Gift(GiftType.Coin, 50), Chest(), new GenericRewardPackData("gold", 3)]), default);
        _gifts.SetRewards(new([.. AllGifts()]), default);
        ShowTooltip().Forget();
    }

    private async Task ShowTooltip()
    {
        await Wait.Seconds(0.3f, Token);
        // Index 0 needs at least one GenericRewardView below the row, so this must come after
        // SetRewards and the wait.
        _row.SceneObject.GetAllInChildren<GenericRewardView>()[0].ShowTooltip();
    }

    private static GenericRewardChestData Chest() => new("chest", "Purple",
        [Gift(GiftType.Coin, 200), Gift(GiftType.LimitlessLife, 1800), Gift(GiftType.Booster, 2, 4), new GenericRewardPackData("silver", 1)]);

    /// <summary>
    /// Yields 22 rewards: 7 kinds without a type, 4 booster types in 2 kinds each, 3 prebooster
    /// types in 2 kinds each, and one card.
    /// </summary>
    private static IEnumerable<IGenericRewardData> AllGifts()
    {
        // The two timed kinds get 5400, which is seconds and so an hour and a half; the others get
        // 1250 as a count.
        foreach (var kind in new[]
        {
            GiftType.Coin, GiftType.Life, GiftType.LimitlessLife, GiftType.MultiplierBy2,
            GiftType.Ticket, GiftType.VanityTokenCurrency, GiftType.Hammer,
        })
            yield return Gift(kind, kind is GiftType.LimitlessLife or GiftType.MultiplierBy2 ? 5400 : 1250);
        foreach (var type in new[] { 0, 1, 2, 4 })
            foreach (var (kind, amount) in new[] { (GiftType.Booster, 3), (GiftType.LimitedBooster, 30) })
                yield return Gift(kind, amount, type);
        foreach (var type in new[] { 1, 2, 3 })
            foreach (var (kind, amount) in new[] { (GiftType.NewPrebooster, 1), (GiftType.NewLimitedPrebooster, 90) })
                yield return Gift(kind, amount, type);
        yield return new GenericRewardCardData("fox");
    }

    /// <summary>
    /// GenericRewardData takes the type before the kind, the reverse of this helper, where the type
    /// comes last so that it can default to 0.
    /// </summary>
    private static GenericRewardData Gift(GiftType kind, int amount, int type = 0) => new(GenericRewardData.Basic, type, (int)kind, amount);
}
