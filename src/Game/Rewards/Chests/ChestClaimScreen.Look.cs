/*
 * Builds the cave in which a chest is opened, and the four scenarios for it: prepare hides the
 * moving pieces, title and claim bring them in, and leave sends them off. The chest isn't built
 * with the rest: PlaceChest puts a new one into the empty group at each opening, painted after its
 * kind. Until then, and after Clear, chestController is null.
 */
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Rewards.Views;
using Nelvora.Game.Screens.Samples;
using Quillfen.ScenarioEditor;
using Theme = Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.UI.Chest.Scripts;

public sealed partial class ChestClaimScreen
{
    private readonly SceneObject chestParentTransform;
    private readonly ScenarioBase _prepareScenario, _titleScenario, _claimScenario, _leaveScenario;
    private Theme.Chest? chestController;

    [Template(ScreenName)]
    public ChestClaimScreen()
    {
        SceneObject title, confetti, button;
        // Listed after the chest and before the button, so that a tap on the scene hurries the
        // chest while the button lies above and gets its own taps.
        var anywhere = Pressable(Glass(), "chest", Hurry);
        Screen(
            TreasureCave(),
            confetti = Confetti(),
            chestParentTransform = Group(0, 0).At(0, -320),
            title = FeastTitle("REWARD").Whole,
            anywhere,
            button = Button("CLAIM", Claim).Bottom(FeastButton))
            .With(this);
        _prepareScenario = [Hide(title, confetti, button, chestParentTransform), Meanwhile(Emerge(SceneObject, seconds: 0.3f))];
        _titleScenario = [Show(title), Meanwhile(ComeFrom(title, y: 500, seconds: 0.4f))];
        _claimScenario = [Show(confetti), Pop(button)];
        // The chest is looked up when the scenario runs, since none exists while the constructor
        // builds it and each opening brings another. Without a chest this step is done at once.
        _leaveScenario = [Hide(button), Meanwhile(Shift(title, y: 500, seconds: 0.25f)), Call(() => chestController?.Leave() ?? Task.CompletedTask)];
    }

    [Sample("chestClaim")]
    public static SceneObject Four() => SampleOpening.Open(new ChestClaimScreen(), new ChestClaimScreenArguments(
        [
            new(250, 0, GiftType.Coin), new(2, (int)BoosterType.Magnet, GiftType.Booster),
            new(900, 0, GiftType.MultiplierBy2), new(1800, 0, GiftType.LimitlessLife)],
        onCompleteAction: null, ChestType.CoinChest, autoPlayCollectedCurrencies: false, shouldCollectableAnimPlay: false));

    private void PlaceChest(ChestType kind)
    {
        // Removes the chest of the last opening, so that a screen shown again doesn't hold two.
        Clear();
        chestParentTransform.Add((chestController = Pieces.Chest(760, PaintOf(kind))).SceneObject);
        // The cards go into the chest with their amounts hidden. Each gets its number back here,
        // at its release, and nothing waits for the counting.
        chestController.PrizeReleased += static prize => prize.Get<ClaimableObjectController>()?.CountUp().Forget();
    }

    /// <summary>
    /// There is no default arm, so a kind that isn't listed throws. A new ChestType needs its own
    /// line.
    /// </summary>
    private static ChestPaint PaintOf(ChestType kind) => kind switch
    {
        ChestType.CoinChest => new(),
        ChestType.ContentChest => new(Green),
        ChestType.ChestGold => new(Orange, "crown"),
        ChestType.ChestSilver => new(Grey),
        ChestType.ChestCopper => new(Pink),
        ChestType.WinStreakChest => new(Red, "flame"),
        ChestType.RoomRewardChest => new(Blue, "home"),
        ChestType.CoinChestRed => new(Red),
        ChestType.CoinChestPurple => new(Violet),
        ChestType.CoinChestBlue => new(Blue),
    };
}
