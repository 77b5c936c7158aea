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
    private const float Size = 0.82f, StepSeconds = 0.4f;

    private readonly RewardStrip _strip = RewardStrip(1050);
    private readonly RewardsHolderView _prize = new() { PictureSize = 130, _hideText = true };
    private readonly LocalizedText _record = Tag("", 330, Orange, 56);
    private readonly SceneObject _prizePlace;
    private readonly ScenarioBase _showPrize;
    private WinStreakService? _streak;
    private IPopupService? _popups;
    private int _wins;

    [Template(Place + "WinStreak")]
    public WinScreenWinStreak()
    {
        _strip.SceneObject.Transform.LocalScale = new(Size);
        _prizePlace = Group(130, 130, _prize.At(0, 0)).Off();
        Group(880, 190, _strip.At(0, -24), Tag("Win streak", 250, Pink, 56).Top(0, -280).Whole, _record.Top(0, 240).Whole, new WinStreakTimer(204).Top(-2, -40), _prizePlace).With(this);
        _showPrize = [Show(_prizePlace), Pop(_prizePlace), Wait(0.45f), Fade(_prizePlace, 0), Hide(_prizePlace)];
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
        _strip.Show(_streak, _wins - 1);
        _record.ShowRecord(_streak, _record.Whole);
        return _wins > 0;
    }

    public override async Task Present()
    {
        if (_strip.Next is { } won)
            _prizePlace.At(Placing.RectOf(won).AnchoredPosition.X * Size, 0);
        await _strip.FillNext(StepSeconds);
        _strip.Show(_streak!, _wins);
        ScenarioBase step = [Haptic(), Pulse(_strip.SceneObject, Size * 1.06f)];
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
}
