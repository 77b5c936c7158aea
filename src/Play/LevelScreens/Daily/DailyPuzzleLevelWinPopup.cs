/*
 * Celebrates a won daily puzzle: the date, the rewards on a stand, and a puzzle picture that gets
 * its last piece. The constructor builds the parts and takes the opening scenario from WonDay,
 * which is given the puzzle's Completion steps. Initialize then fills in the day and the rewards
 * and changes the music. Close hides the popup and leads back to the lobby, at most once.
 */
using Data;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.Daily;
using Nelvora.Game.LevelScreens.Win;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

/// <summary>A day that was won, and what it has paid.</summary>
public sealed record DailyQuestV2Model(int Day, int Month, int Year, GenericRewardsData? Rewards);

public sealed class DailyPuzzleLevelWinPopup : PopupViewBase, IPopupDataInitializable<DailyQuestV2Model>
{
    private readonly WonDay _won;
    private readonly StandingRewards _rewards = new(720, 270, Stand.Drum);
    private IGameStateManager _game = null!;
    /// <summary>
    /// Set by the first Close and not cleared, so one popup leads home only once.
    /// </summary>
    private bool _isLeaving;

    [Template("Popups/DailyPuzzleLevelWinPopup")]
    public DailyPuzzleLevelWinPopup()
    {
        SceneObject button;
        const int joy = 3;
        var friends = new GladPair(joy, aside: 364);
        // DayPuzzle calls this after the piece has landed, so the pair cheers at that moment and
        // not when the popup opens.
        var puzzle = new DayPuzzle(700, () => friends.Cheer(joy));
        Screen(
            NightSky(), Confetti(),
            _won = new WonDay(_rewards, Group(700, 620, puzzle.SceneObject.At(0, 40), friends.At(0, -20)), puzzle.Completion),
            button = Button("Continue", Close).Bottom(FeastButton).SceneObject)
            .With(this);
        _showScenario = [Play(_won.Arrival)];
        // The button fades together with the rest, as it stands outside _won and would otherwise
        // stay visible.
        _hideScenario = [Meanwhile(Fade(button, 0, 0.15f)), Fade(_won, 0, 0.15f)];
    }

    [Sample("dailyWin")]
    public static DailyQuestV2Model Seventh() => new(7, 6, 2030, GenericRewardsData.FromGifts(
        [new GiftData(50, 0, GiftType.Coin), new GiftData(1, (int)BoosterType.Magnet, GiftType.Booster)]));

    /// <summary>
    /// Must run before Close, which reads the game state from here.
    /// </summary>
    [Inject]
    public void Construct(IGameStateManager game) => _game = game;

    public void Initialize(DailyQuestV2Model data)
    {
        _won.SetDay(data.Day, data.Month);
        _rewards.SetRewards(data.Rewards, new TooltipAnalyticData(isValid: false));
        MusicManager.Instance?.StopGameMusic();
        MusicManager.Instance?.FollowFanfare();
    }

    /// <summary>
    /// The button and any other caller come through here. The base call runs each time, and only
    /// the way home is guarded.
    /// </summary>
    public override void Close()
    {
        base.Close();
        // A second tap must not lead home once more.
        if (_isLeaving)
            return;
        _isLeaving = true;
        // If the game is no longer in the daily state, the popup just closes and leaves the player
        // where they are.
        if (_game.GameState == GameState.DAILYQUEST)
            GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.LevelWon);
    }
}
