/*
 * Tests RewardsHolderView, which makes a row of pictures and amounts from a set of rewards. The
 * class is also the row's asset service: GetAsset knows a look just for the name in _known. A test
 * sets the rewards, reads the places back with Amounts and looks into the shared log for errors.
 * Where a look is fetched or positions matter, the host has to run before the check.
 */
using Data;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.Tests.Screens;
using Nelvora.Game.Tests.Widgets;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using System.Numerics;

namespace Nelvora.Game.Tests.Rewards;

public sealed class RewardRowTests : WidgetsFixture, IGenericRewardAssetsService
{
    private readonly FakeLogger _log = new();
    private readonly RewardsHolderView _row = new();

    /// <summary>The look that the backend has for this name.</summary>
    private string? _known;

    public RewardRowTests()
    {
        // The same log goes to the host's services and to the row, so the tests find the errors of
        // both in one list.
        ShownAlone.In(Host, this, _log);
        Root.Add(_row);
        _row.Inject(new(new(), _log), _log, this);
    }

    [Fact]
    public void ARowShowsWhatThereIsInItsOrder_AndEqualPacksAsOne()
    {
        // The packs 1 + 2 become x3 in the first one's place. The unit depends on the kind: 5400
        // seconds of limitless life are 1h 30m, a limited booster's 30 are minutes, and a
        // booster's 3 are pieces. The chest has no text.
        _row.SetRewards(
            new([
                Coins(50), Pack(1), Gift(GiftType.LimitlessLife, 5400), Chest, Pack(2),
                Gift(GiftType.LimitedBooster, 30, 4), Gift(GiftType.Booster, 3, 4)]),
            default);
        Assert.Equal(["50", "x3", "1h 30m", "", "30m", "x3"], Amounts());
        // Setting rewards again replaces the old places instead of adding to them.
        _row.SetRewards(new([Coins(1250)]), default);
        Assert.Equal(["1,250"], Amounts());
        Assert.Empty(_log.Errors);
    }

    [Fact]
    public void AnUnknownRewardEndsTheRowWithAnError()
    {
        _row.SetRewards(new([Coins(50), new GenericDynamicCurrencyReward("shells", 5), Coins(30)]), default);
        Assert.Equal(["50"], Amounts());
        // One error is logged for the reward that ended the row, and none for the coins after it.
        Assert.Contains("DynamicCurrency", Assert.Single(_log.Errors));
    }

    [Theory]
    [InlineData(0, 0, 0, null)]
    [InlineData(0, 5, 5, "x5")]
    [InlineData(0, 1, 3, "1-3")]
    [InlineData(7, 0, 0, "x7")]
    public void APromisedRewardShowsWhatItCanBe(int amount, int min, int max, string? shown)
    {
        var told = new List<GiftData>();
        // Must be subscribed before SetRewards, which raises the event while it fills the row.
        _row.OnRewardCreated += told.Add;
        // Equal bounds of 5 show one number, x5, and bounds of 1 and 3 show 1-3. An amount of 7
        // without bounds shows x7. If all three are zero, there is neither a place nor an event.
        _row.SetRewards(new([new GenericRewardConfigData(GenericRewardData.Basic, null, 4, (int)GiftType.Booster, amount, min, max)]), default);
        Assert.Equal(shown == null ? [] : [shown], Amounts());
        Assert.Equal(shown == null ? 0 : 1, told.Count);
    }

    /// <summary>In the smallest window, a canvas unit is a quarter of a pixel.</summary>
    [Theory]
    [InlineData(64, false)]
    [InlineData(190, false)]
    [InlineData(64, true)]
    public void AnAmountIsReadableAndNeverCoversItsPicture(float size, bool isBeside)
    {
        (_row.PictureSize, _row.HasAmountsBeside) = (size, isBeside);
        _row.SetRewards(new([Coins(1250)]), default);
        Host.Run(0.1f);
        var (text, picture) = (_row.SceneObject.GetInChildren<Text>()!, _row.SceneObject.GetInChildren<Image>()!);
        // At a quarter of a pixel for each unit, 50 units are 12.5 pixels.
        Assert.True(text.Layout.Size.Y * text.UnitScale >= 50, $"{text.Layout.Size.Y * text.UnitScale}");
        // A line of text is higher than its digits.
        var (amount, shown) = (Corners(text), Corners(picture));
        // Corner 0 is the bottom left, 1 the top left and 2 the top right. The step from 0 to 1
        // goes up the left edge, and 78% of the height counts as the top of the digits.
        var top = Vector3.Lerp(amount[0], amount[1], 0.78f).Y;
        // An amount beside the picture has to start at its right edge or later. Otherwise the
        // digits must end at its lower edge or below.
        Assert.True(isBeside ? amount[0].X >= shown[2].X : top <= shown[0].Y, $"{top}, {shown[0]}");

        static Vector3[] Corners(IPart part)
        {
            var corners = new Vector3[4];
            Placing.RectOf(part).GetWorldCorners(corners);
            return corners;
        }
    }

    [Fact]
    public void APressedChestTellsWhatIsInIt()
    {
        ShowTooltipSignalPayload? asked = null;
        void Remember(ShowTooltipSignalPayload payload) => asked = payload;
        SignalBus.Get<ShowTooltipSignal>().Subscribe(Remember);
        _row.SetRewards(new([Coins(50), Chest]), new TooltipAnalyticData("race", "r1", 3));
        // Relies on the first GenericRewardView being the chest's, although the coins stand before
        // it in the row.
        _row.SceneObject.GetInChildren<GenericRewardView>()!.ShowTooltip();
        SignalBus.Get<ShowTooltipSignal>().Unsubscribe(Remember);
        var data = Assert.IsType<RewardsTooltipData>(asked?.TooltipData);
        Assert.Equal(Chest.RewardItems[0].Amount, data.Rewards[0].Amount);
        // The event's id comes from the data given to SetRewards. The chest's name and the button
        // are added on the way to the signal.
        Assert.Equal(
            ("r1", "Purple", "chest"),
            (asked.TooltipAnalyticData.EventId, asked.TooltipAnalyticData.RewardChest, asked.TooltipAnalyticData.ExtraAnalytics!["clicked_button"]));
    }

    /// <summary>Each downloaded look is released once, even if the row was closed before it arrived.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALookThatTheBackendKnowsIsFetchedAndGivenBack(bool isTooLate)
    {
        Templates.Scan(typeof(GenericRewardView).Assembly);
        var assets = new FakeAssets();
        ShownAlone.In(Host, assets, this, _log);
        _known = "shells";
        _row.SetRewards(new([new GenericRewardData(GenericRewardData.Dynamic, "shells", 0, (int)GiftType.DynamicCurrency, 12)]), default);
        // If it is too late, the row is emptied before the host has run at all. Otherwise the look
        // must not be released while the row still shows it.
        if (!isTooLate)
        {
            Host.Run(0.1f);
            Assert.Equal(["x12"], Amounts());
            Assert.Empty(assets.Released);
        }
        // Null is allowed and empties the row, which gives the look back.
        _row.SetRewards(null, default);
        Host.Run(0.1f);
        Assert.Single(assets.Released);
        Assert.Empty(_log.Errors);
    }

    /// <summary>Otherwise the picture would load forever.</summary>
    [Fact]
    public void AnUnknownRewardHasThePictureOfAGift()
    {
        ShownAlone.In(Host, new FakeAssets(), this, _log);
        // _known is still null, so GetAsset finds nothing for the shells. The amount is shown all
        // the same, and the missing look is logged once.
        _row.SetRewards(new([new GenericRewardData(GenericRewardData.Dynamic, "shells", 0, (int)GiftType.DynamicCurrency, 12)]), default);
        Assert.Equal(["x12"], Amounts());
        Assert.Single(_log.Errors);
    }

    /// <summary>
    /// The check for null matters while _known is null too: without it, a reward without an id
    /// would match.
    /// </summary>
    public IAsset? GetAsset(string? rewardId, string assetKey) =>
        rewardId != null && rewardId == _known ? new AddressableAsset("Rewards/Prefabs/GenericReward") : null;
    public IAsset GetFallbackClaimAsset() => throw new NotSupportedException();
    public bool GetDynamicCurrencyMultiplierSetting(string currencyName) => false;

    /// <summary>
    /// Creates a new chest on each use, so tests compare its values and not the object.
    /// </summary>
    private static GenericRewardChestData Chest => new("chest", "Purple", [Coins(200)]);

    private static GenericRewardData Coins(int amount) => Gift(GiftType.Coin, amount);
    private static GenericRewardPackData Pack(int amount) => new("gold", amount);
    /// <summary>
    /// The type, such as booster 4, comes last here because it is optional, but the constructor
    /// takes it before the kind.
    /// </summary>
    private static GenericRewardData Gift(GiftType kind, int amount, int type = 0) => new(GenericRewardData.Basic, type, (int)kind, amount);

    /// <summary>Returns one text for each place. It is empty if there is only a picture.</summary>
    private List<string> Amounts() =>
        [.. _row.SceneObject.GetAllInChildren<EntityWrapperView>().Select(static slot => slot.SceneObject.GetInChildren<Text>()?.Value ?? "")];
}
