/*
 * Shows the win of a calendar day with its coins, the month's plant and two guests, then offers
 * more coins for a video and a button home. Activate resets the screen from its arguments, hides
 * both buttons and starts Present, which runs on by itself. Present plays the arrival, adds the
 * coins to the counter and only then brings in the buttons. The claim handler gives the extra
 * coins, and the home handler closes the screen and returns to the lobby.
 */
using Core.QuestNS;
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.Daily;
using Nelvora.Game.LevelScreens.Win;
using Nelvora.Game.LevelScreens.Win.Classic;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using UI.Plant;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.DailyQuestScreens;

/// <summary>A day of the older calendar, and the coins for winning it.</summary>
public sealed class DailyQuestScreenArguments(DailyQuestModel dailyQuestModel, int coins) : ScreenArguments
{
    /// <summary>
    /// Gives the date: day and month for the heading, month and year for the plant.
    /// </summary>
    public DailyQuestModel dailyQuestModel { get; } = dailyQuestModel;
    public int Coins { get; } = coins;

    /// <summary>The stage of the month's plant.</summary>
    public int PlantStage { get; init; }
}

/// <summary>
/// A day of the older calendar was won: coins, more of them for a video, and the way home. Only used if <c>new_daily_puzzle</c> is false.
/// </summary>
[ScreenPlace(State = UIState.SHAREDPLAY)]
public sealed class DailyQuestWinScreen : Screen
{
    public const string ScreenName = "DailyQuestWinScreen";

    private const float PlantSize = 560;

    private readonly WonDay _won;
    private readonly PlantController _plant = new(PlantSize);
    private readonly CurrencyController winScreenCurrencyContainer;
    private readonly WinScreenClaimButtonWithRewarded rewardedClaimButton;
    private readonly SceneObject _homeButton;
    private readonly ScenarioBase _buttonAppears;
    /// <summary>
    /// Coins of this win, kept for Present and for working out the extra amount in
    /// OnClaimButtonDown.
    /// </summary>
    private int _coins;
    /// <summary>
    /// Cleared in Activate, so the way home works again if the same screen is opened once more.
    /// </summary>
    private bool _isLeaving;

    [Template(ScreenName)]
    public DailyQuestWinScreen()
    {
        SceneObject earned;
        LocalizedText coins;
        // Has to exist before the layout below, which places it.
        rewardedClaimButton = new(OnClaimButtonDown);
        Screen(
            NightSky(), Confetti(),
            _won = new WonDay(
                Group(
                    640, StandFront + 270, PrizeStand(640, Stand.Drum).Bottom(0),
                    earned = Group(
                        640, StandFront + 270, Icon("coinPile", 290).Top(-20),
                        (coins = Label("", Title.At(96).On(LookOf(Stand.Drum)), 500)).Bottom(10))),
                Group(
                    900, 620, _plant.At(0, 20), Standing(Figure("guestBunny", 330, 0.3f), -320, -300),
                    Standing(Figure("guestBear", 330, 0.8f), 320, -300))),
            Group(PopupWidth, 400,
                rewardedClaimButton.Top(0),
                _homeButton = Button("Continue", OnHomeButtonDown).Bottom(0)).Bottom(FeastButton))
            .With(this);
        // Must follow the layout, because the label and its group are assigned inside that
        // expression.
        winScreenCurrencyContainer = new CurrencyController(coins, earned);
        _buttonAppears = [Pop(_homeButton)];
    }

    [Sample("dailyQuestWin")]
    public static SceneObject Sample() => SampleOpening.Open(
        new DailyQuestWinScreen(), new DailyQuestScreenArguments(new() { day = 13, month = 7, year = 2026 }, 10) { PlantStage = 2 });

    public override string GetName() => ScreenName;

    /// <summary>
    /// Everything that a former showing may have changed is set again here, since the constructor
    /// runs only once for each screen.
    /// </summary>
    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // Arguments of another type, or none, fall back to an empty day, 0 coins and stage 0.
        var (day, coins, stage) = screenArguments is DailyQuestScreenArguments won
            ? (won.dailyQuestModel, won.Coins, won.PlantStage)
            : (new DailyQuestModel(), 0, 0);
        _coins = coins;
        _isLeaving = false;
        _won.SetDay(day.day, day.month);
        // The plant belongs to the month, so the date passed is its first day. The sample, 13 July
        // 2026, asks for 1 July 2026 at stage 2.
        _plant.PlayGrowAnimation(PlantStages.GetPlantStageSprite(new DateTime(day.year, day.month, 1), stage, PlantSize));
        // The counter starts from 0, so that Present can add the coins in view of the player. For
        // the sample it goes from 0 to 10.
        winScreenCurrencyContainer.Initialize(0);
        // Both buttons stay away until Present has shown the coins, so the player can't leave or
        // claim before that.
        rewardedClaimButton.Deactivate();
        _homeButton.Active = false;
        MusicManager.Instance?.StopGameMusic();
        MusicManager.Instance?.FollowFanfare();
        // Not awaited: Activate returns while the presentation is still running.
        Present().Forget();
    }

    private async Task Present()
    {
        // The order matters: each step waits for the one before, so the coins are added after the
        // arrival and the home button comes last.
        await _won.Arrival.ExecuteCommandsSafe();
        await winScreenCurrencyContainer.AddCurrency(_coins);
        rewardedClaimButton.Activate("DAILY_CLAIM_X3");
        await _buttonAppears.ExecuteCommandsSafe();
    }

    /// <summary>The coins of the win itself are the player's already.</summary>
    private void OnClaimButtonDown()
    {
        // Worked out from the coins of the win. Only this extra amount is given as a gift below.
        var more = TimedRewardedButtonsData.GetRewardAmount(_coins);
        // The payload carries the reason and the multiplier, so it must be complete before
        // ClaimGiftData takes it.
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.Rewarded, isWithCachedDefaults: false);
        payload.AddExtraInfoStreaming("multiplier_coeff", TimedRewardedButtonsData.GetRewardMultiplierRatio());
        GiftManager.ClaimGiftData(new GiftData(more, 0, GiftType.Coin), payload);
        TimedRewardedButtonsData.OnImpression();
        // Takes the offer away once the coins are given, so the same win isn't claimed again.
        rewardedClaimButton.Deactivate();
        // Adds to what the counter already shows: with 10 from the win and 20 more, it ends at 30.
        // It isn't awaited, so the player may go home meanwhile.
        winScreenCurrencyContainer.AddCurrency(more).Forget();
    }

    private void OnHomeButtonDown()
    {
        // A second tap must not lead home once more.
        if (_isLeaving)
            return;
        // Set before Close, so that a tap arriving during the closing already finds it true.
        _isLeaving = true;
        Close();
        GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.LevelWon);
    }
}
