using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Picnic;

/// <param name="Join">Absent for who has joined.</param>
public sealed record PicnicPopupData(int Wins, int Target, GenericRewardsData Prize, BindableProperty<TimeSpan> TimeLeft, Action? Join);

public sealed class PicnicPopup : PopupViewBase, IPopupDataInitializable<PicnicPopupData>
{
    public const string Address = "PicnicPopup";

    private readonly LocalizedText _task, _goOn;
    private readonly ProgressBarComponent _wins;
    private readonly RewardsHolderView _prize = new() { PictureSize = 150 };
    private readonly TimerView _timeLeft;
    private Action? _join;

    [Template(Address)]
    public PicnicPopup()
    {
        SceneObject shade, panel;
        _goOn = ButtonLabel();
        Screen(
            shade = Shade(),
            panel = Popup("Picnic", height: 1280, Close,
                Meadow(Icon("picnicBlanket", 560).Bottom(-180), Waving("fox", 260, -335), Waving("bunny", 260, 335), OnPath(Icon("picnicBasket", 210))),
                _timeLeft = Timer(300, TimeFormatterKind.LegacyDurationFormatter).Top(420),
                _task = Label("", LargeInk, 840, lines: 2).Top(520),
                CountingBar(700, 70, out _wins).Top(690),
                _prize.Top(820),
                Button(_goOn, GoOn).Bottom(64)))
            .With(this);
        _showScenario = [Meanwhile(Fade(shade, 0.72f)), Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("picnic")]
    public static PicnicPopupData Invitation() => At(wins: 0, static () => { });

    [Sample("picnicJoined")]
    public static PicnicPopupData HalfWay() => At(wins: 2, join: null);

    public void Initialize(PicnicPopupData data)
    {
        _join = data.Join;
        _task.SetLocalization("PICNIC_TASK", "Win {0} levels before the picnic ends!", data.Target);
        _wins.SetProgress(data.Wins, 0, data.Target);
        _prize.SetRewards(data.Prize, default);
        _timeLeft.BindTimer(data.TimeLeft);
        var goOn = data.Join == null ? "OK" : "Join";
        _goOn.SetLocalization(goOn, goOn);
    }

    private static PicnicPopupData At(int wins, Action? join) => new(
        wins, Target: 3, new([new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.Coin, 150), new GenericRewardData(GenericRewardData.Basic, 4, (int)GiftType.Booster, 2)]),
        new BindableProperty<TimeSpan> { Value = TimeSpan.FromHours(31) }, join);

    private void GoOn()
    {
        _join?.Invoke();
        Close();
    }
}
