using Data;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

/// <summary>A day that was won, and what it has paid.</summary>
public sealed record DailyQuestV2Model(int Day, int Month, int Year, GenericRewardsData? Rewards);

public sealed class DailyPuzzleLevelWinPopup : PopupViewBase, IPopupDataInitializable<DailyQuestV2Model>
{
    private readonly LocalizedText _day;
    private readonly RewardsHolderView _rewards = new() { PictureSize = 190 };
    private bool _isLeaving;

    [Template("Popups/DailyPuzzleLevelWinPopup")]
    public DailyPuzzleLevelWinPopup()
    {
        SceneObject popup, calendar, rewards;
        Screen(
            NightSky(),
            Confetti(),
            popup = Column(70,
                Label("Day won!", Title.At(120), 1000),
                calendar = Icon("calendar", 380),
                _day = Label("", Title.At(70), 960),
                rewards = Card(Cream, 800, 340, _rewards.Whole.At(0, 0)),
                Button("Continue", Close, Green, 640, 196)).At(0, 0))
            .With(this);
        _showScenario = [Sound(SoundFxType.Win), Meanwhile(Pop(calendar)), Pop(rewards)];
        _hideScenario = [Fade(popup, 0, 0.15f)];
    }

    [Sample("dailyWin")]
    public static DailyQuestV2Model Seventh() => new(7, 6, 2030, GenericRewardsData.FromGifts(
        [new GiftData(50, 0, GiftType.Coin), new GiftData(1, (int)BoosterType.Magnet, GiftType.Booster)]));

    public void Initialize(DailyQuestV2Model data)
    {
        _day.SetNonLocalizedText(LocalizationUtil.GetLocalizedDay("MONTH_DAY_COMPLETED", data.Day, data.Month));
        _rewards.SetRewards(data.Rewards, new TooltipAnalyticData(isValid: false));
        MusicManager.Instance?.StopGameMusic();
        MusicManager.Instance?.FollowFanfare();
    }

    public override void Close()
    {
        base.Close();
        // A second tap must not lead home once more.
        if (_isLeaving)
            return;
        _isLeaving = true;
        if (GameStateManager.Instance?.gameState == GameState.DAILYQUEST)
            GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.LevelWon);
    }
}
