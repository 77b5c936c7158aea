using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Players;
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.PlayerUIPublicInfo;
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

    private const float SceneHeight = 520;

    /// <summary>Each win brings one of them.</summary>
    private static readonly string[] Dishes = ["apple", "donut", "iceCream"];

    private readonly LocalizedText _task, _goOn;
    private readonly ProgressBarComponent _wins;
    private readonly StandingRewards _prize = new(720, 210);
    private readonly SceneObject _plates = Row(24);
    private readonly PlayerFigure _player = new(250);
    private IPlayerUIPublicInfoService? _players;
    private readonly TimerView _timeLeft;
    private Action? _join;

    [Template(Address)]
    public PicnicPopup()
    {
        SceneObject shade, panel;
        _goOn = ButtonLabel();
        Screen(
            shade = Shade(),
            panel = Popup("Picnic", height: 1500, Close,
                Meadow(SceneHeight,
                    Icon("picnicBlanket", 640).Bottom(-230), Waving("fox", 270, -360), Waving("bunny", 270, 360), Icon("picnicBasket", 186).Bottom(142, -100),
                    OnPath(Group(250, 250, _player.At(0, 0), YouTag().Top(-92)), 110), _plates.Bottom(36)),
                _timeLeft = Timer(300, TimeFormatterKind.LegacyDurationFormatter).Top(SceneHeight - 20),
                _task = Label("", LargeInk, 840, lines: 2).Top(SceneHeight + 76),
                CountingBar(700, 70, out _wins).Top(SceneHeight + 252),
                _prize.Top(SceneHeight + 340),
                Button(_goOn, GoOn).Bottom(64)))
            .With(this);
        _showScenario = [Meanwhile(Fade(shade, 0.72f)), Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("picnic")]
    public static PicnicPopupData Invitation() => At(wins: 0, static () => { });

    [Sample("picnicJoined")]
    public static PicnicPopupData HalfWay() => At(wins: 2, join: null);

    [Inject]
    public void Inject(IPlayerUIPublicInfoService? players = null) => _players = players;

    public void Initialize(PicnicPopupData data)
    {
        _join = data.Join;
        var player = _players?.PlayerUIInfoData;
        _player.Show(player?.IconID ?? 1, player?.SocialAvatarUrl, player?.AvatarFrameIndex ?? 0);
        for (var dish = 0; dish < data.Target; dish++)
            _plates.Add(Serving(Dishes[dish % Dishes.Length], dish < data.Wins));
        _task.SetLocalization("PICNIC_TASK", "Win {0:# level|# levels} before the picnic ends!", data.Target);
        _wins.SetProgress(data.Wins, 0, data.Target);
        _prize.SetRewards(data.Prize, default);
        _timeLeft.BindTimer(data.TimeLeft);
        var goOn = data.Join == null ? "OK" : "Join";
        _goOn.SetLocalization(goOn, goOn);
    }

    private static PicnicPopupData At(int wins, Action? join) => new(
        wins, Target: 3, new([new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.Coin, 150), new GenericRewardData(GenericRewardData.Basic, 4, (int)GiftType.Booster, 2)]),
        new BindableProperty<TimeSpan> { Value = TimeSpan.FromHours(31) }, join);

    private static SceneObject Serving(string dish, bool isFull)
    {
        var plate = Group(130, 130, Icon("picnicPlate", 130).Bottom(-37), Icon(dish, 96).SceneObject.Bottom(22));
        plate.Child(1).Active = isFull;
        return plate;
    }

    private void GoOn()
    {
        _join?.Invoke();
        Close();
    }
}
