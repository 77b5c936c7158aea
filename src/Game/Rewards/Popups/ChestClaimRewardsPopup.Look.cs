/*
 * Lays out the chest popup and prepares the scenarios that it plays. Initialize paints the chest,
 * fills _rewardsHolderView and then runs an entry of _openChestScenarios, in which the chest takes
 * the prizes from that holder. Glass and button both lead to GoOn: it hurries the chest until the
 * opening scenario has set _canCollect, and from then on claims and closes.
 */
using Modules.Gift.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

public sealed partial class ChestClaimRewardsPopup
{
    public const string Address = "Rewards/Prefabs/Fallback/Fallback_Chest_Opening";

    private readonly Chest _chest;

    /// <summary>Only makes the prizes, which then leave the chest one by one.</summary>
    private readonly RewardsHolderView _rewardsHolderView = new()
    {
        _hideText = true,
        _hideInfoIcon = true,
        HasLargePictures = true,
    };

    /// <summary>One animation for each number of rewards, from the lowest. The last one also serves for larger numbers.</summary>
    private readonly List<ScenarioBase> _openChestScenarios;

    [Template(Address)]
    public ChestClaimRewardsPopup() : this("Treasure!", new()) { }

    public ChestClaimRewardsPopup(string name, ChestPaint paint)
    {
        SceneObject title, button, confetti;
        var anywhere = Pressable(Glass(), "Tap to collect", GoOn);
        anywhere.GivesWay = false;
        // The locals and _chest are assigned inside this call, so the scenarios that use them must
        // be built after it.
        Screen(
            TreasureCave(),
            confetti = Confetti().Off(),
            _rewardsHolderView,
            (_chest = Chest(paint: paint)).At(0, -330),
            title = FeastTitle(name).Whole,
            anywhere,
            button = Button("Collect", GoOn).Bottom(FeastButton).SceneObject.Off())
            .With(this);
        _chest.PrizeReleased += static prize => prize.GetInChildren<RewardView>()?.CountUp().Forget();
        _showScenario = [Emerge(SceneObject, seconds: 0.3f)];
        // The steps only run later, so Views is read after SetRewards has filled the holder; here
        // in the constructor it has no prizes yet. Until the step that sets _canCollect, a tap
        // only hurries the chest.
        ScenarioBase open =
        [
            Meanwhile(ComeFrom(title, y: 500, seconds: 0.4f)),
            Call(() => _chest.Open(_rewardsHolderView.Views.Select(static prize => prize.SceneObject.Parent!))),
            Show(confetti), Call(() => _canCollect = true), Pop(button),
        ];
        // With a single entry the index is cut to 0: four merged rewards give 4 - 1 = 3, and
        // Math.Min(3, 0) is 0.
        _openChestScenarios = [open];
        _hideScenario = [Hide(button), Meanwhile(Shift(title, y: 500, seconds: 0.25f)), Call(_chest.Leave), Sink(SceneObject)];
    }

    [Template("LevelChestPopup")]
    public static ChestClaimRewardsPopup OfLevels() => new("Level chest", new());

    /// <summary>
    /// Gold is only the first paint: Initialize paints again if the data names a chest.
    /// </summary>
    [Template("JourneyChestPopup")]
    public static ChestClaimRewardsPopup OfJourney() => new("Journey chest", ChestPaints.Of("gold"));

    [Sample("chestOpening")]
    public static GenericRewardsData Full() => new(
    [
        new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.Coin, 250),
        new GenericRewardData(GenericRewardData.Basic, 4, (int)GiftType.Booster, 2),
        new GenericRewardPackData("gold", 1), new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.LimitlessLife, 1800),
    ]);
}
