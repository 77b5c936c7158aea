using Modules.Gift.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Rewards.Runtime;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Returning;

/// <summary>Today's present. It is the player's when he takes it.</summary>
public sealed class DailyRewardPopUp : PopUp
{
    public const string ScreenName = "DailyRewardPopUp";

    private readonly RewardsHolderView _row = new(820) { PictureSize = 190 };
    private DailyRewardService? _dailyRewardService;
    private bool _isOpen;

    [Template(ScreenName)]
    public DailyRewardPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Daily gift", 1180, null,
                Header(380, Icon("gift", 260).At(0, -24)),
                Label("Come back tomorrow for another one!", LargeInk, 820, lines: 2).Top(420),
                Card(Cream, 860, 290, _row.At(0, 14)).Top(580),
                Button("Claim", OnContinueButtonDown, Green, 560, 180).Bottom(60)))
            .With(this);

    [Sample("giftOfTheDay")]
    public static SceneObject Sample()
    {
        var popup = new DailyRewardPopUp();
        popup._row.Show([new(50, 0, GiftType.Coin), new(1, 0, GiftType.Booster)]);
        return SampleOpening.Open(popup, new ScreenArguments());
    }

    [Inject]
    public void Construct(DailyRewardService dailyRewardService) => _dailyRewardService = dailyRewardService;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        _isOpen = true;
        if (_dailyRewardService != null)
            _row.Show(_dailyRewardService.GetGiftDataList());
    }

    /// <summary>A second tap while it closes gives nothing more.</summary>
    public void OnContinueButtonDown()
    {
        if (!_isOpen)
            return;
        _isOpen = false;
        _dailyRewardService?.TryClaim();
        Presents.Leave(ScreenName, _screenArguments).Forget();
    }
}
