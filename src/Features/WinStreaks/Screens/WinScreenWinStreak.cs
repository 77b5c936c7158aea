using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Features.WinStreaks.Streak;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.LevelScreens.Win;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WinStreaks.Screens;

/// <summary>The win moves the streak on, and shows what that has paid.</summary>
public sealed class WinScreenWinStreak : WinScreenWidget
{
    private const float Width = 880, Height = 244, AboveStrip = 34, EdgePlace = (Height - AboveStrip) / 2 - 30, StepSeconds = 0.4f;

    private readonly RewardStrip _strip = RewardStrip(Width, Height);
    private readonly RewardsHolderView _prize = new() { PictureSize = 130, _hideText = true };
    private readonly LocalizedText _record = Label("", SmallWords.At(36), 260, align: -1);
    private readonly SceneObject _prizePlace;
    private readonly ScenarioBase _showPrize;
    private WinStreakService? _streak;
    private IPopupService? _popups;
    private int _wins;

    [Template(Place + "WinStreak")]
    public WinScreenWinStreak()
    {
        _prizePlace = Group(130, 130, _prize.At(0, 0)).Off();
        Group(Width, Height + AboveStrip, _strip.Bottom(0), _record.Left(54, EdgePlace).Whole, new WinStreakTimer(190, height: 44).Right(34, EdgePlace), Tag("Win streak", 270).Whole.Top(0), _prizePlace).With(this);
        _showPrize = [Show(_prizePlace), Pop(_prizePlace), Wait(0.45f), Fade(_prizePlace, 0), Hide(_prizePlace)];
    }

    [Sample("winScreenStreak")]
    public static SceneObject Sixth()
    {
        var row = new WinScreenWinStreak();
        row.ShowStreak(new SampleStreak(6, 8), wins: 6);
        return Pieces.Screen(NightSky(), Panel(PopupWidth, 380, row.At(0, 0)).At(0, 0));
    }

    [Inject]
    public void Inject(WinStreakService streak, IPopupService popups) => (_streak, _popups) = (streak, popups);

    public override int Coins => _streak?.LastReward?.giftData.Where(static gift => gift.giftType == GiftType.Coin).Sum(static gift => gift.amount) ?? 0;

    public override bool OpensPopup => _streak?.LastReward?.isChest == true;

    public override bool Prepare(WinScreenArguments arguments)
    {
        if (_streak?.IsActive != true)
            return false;
        _wins = _streak.GetDirectWinStreakCount();
        ShowStreak(_streak, _wins - 1);
        return _wins > 0;
    }

    public override async Task Present()
    {
        if (_strip.Next is { } won)
            _prizePlace.At(Placing.RectOf(won).AnchoredPosition.X, 0);
        await _strip.FillNext(StepSeconds);
        _strip.Show(_streak!, _wins);
        ScenarioBase step = [Haptic(), Pulse(_strip.SceneObject, 1.06f)];
        await step.ExecuteCommandsSafe();
        if (_streak!.LastReward is not { } reward)
            return;
        var rewards = GenericRewardsData.FromGifts(reward.giftData);
        // It opens in the colour that it had on the strip.
        rewards.ChestName = $"{reward.Chest}";
        if (reward.isChest && _popups != null && await _popups.ShowAsync(new AddressableAsset("LevelChestPopup"), rewards) is { } chest)
        {
            await Nelvora.Engine.Hosting.Wait.Until(() => chest.IsClosed);
            return;
        }
        _prize.SetRewards(rewards, default);
        await _showPrize.ExecuteCommandsSafe();
    }

    private void ShowStreak(IWinStreakService streak, int wins)
    {
        _strip.Show(streak, wins);
        _record.ShowRecord(streak, _record.Whole);
    }
}
