/*
 * Shows the picnic: guests around a blanket, a plate for each win that is needed, the prize, the
 * time left and one button. The constructor builds what is the same for each picnic, including the
 * looping party animation, and Initialize then fills in the player, plates, texts and timer.
 * Inject must run before Initialize, which reads the player service. Initialize adds plates
 * without removing earlier ones, so it expects a fresh popup. The button runs the Join action, if
 * there is one, and closes.
 */
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.PlayerUIPublicInfo;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Picnic;

/// <param name="Join">Null if the player has already joined.</param>
public sealed record PicnicPopupData(int Wins, int Target, GenericRewardsData Prize, BindableProperty<TimeSpan> TimeLeft, Action? Join);

public sealed class PicnicPopup : PopupViewBase, IPopupDataInitializable<PicnicPopupData>
{
    public const string Address = "PicnicPopup";

    /// <summary>The height of the blanket, relative to the middle of the screen.</summary>
    private const float Meal = -70;

    /// <summary>Seen a little from above.</summary>
    private const float BlanketWidth = 1060, BlanketHeight = 360;

    /// <summary>Each win adds one of them.</summary>
    private static readonly string[] Dishes = ["apple", "donut", "iceCream"];

    private readonly LocalizedText _task, _goOn;
    private readonly ProgressBarComponent _wins;
    private readonly StandingRewards _prize = new(760, 220, Stand.Stump);
    /// <summary>
    /// The row stays empty until Initialize knows how many wins are needed.
    /// </summary>
    private readonly SceneObject _plates = Row(40), _guests;
    private readonly PlayerFigure _player = new(440, standsStill: true) { Sign = YouTag(76).Top(-110) };
    private IPlayerUIPublicInfoService _players = null!;
    private readonly TimerView _timeLeft;
    private Action? _join;

    [Template(Address)]
    public PicnicPopup()
    {
        SceneObject land, picnic, title = FeastTitle("Picnic", Pink with { Ornament = "crestApples" }).Whole,
            basket = Standing(Icon("foodBasket", 310), -196, Meal + 120);
        SceneObject fox = Guest("fox", 400, -352, Meal + 190),
            bunny = Guest("bunny", 390, 374, Meal + 216),
            bear = Guest("bear", 480, -146, Meal + 250);
        _goOn = ButtonLabel();
        Screen(
            land = AreaSky(IslandLook.Garden, raised: 740),
            Moment(title, Close,
                picnic = Group(0, 0,
                    _guests = Group(0, 0, fox, bunny, bear).At(0, 0),
                    Layer(PictureAt(BlanketWidth, "blanket"), BlanketWidth, BlanketHeight).At(0, Meal + 70),
                    basket,
                    Standing(_player, 146, Meal + 130), _plates.At(0, Meal + 46)).At(0, 0).Stays(),
                _timeLeft = Timer(330, TimeFormatterKind.LegacyDurationFormatter).Top(396),
                Panel(PopupWidth, 930,
                    _task = Label("", LargeInk, 880, lines: 2).Top(46), CountingBar(760, 74, out _wins).Top(206), _prize.Top(300),
                    Button(_goOn, GoOn).Bottom(50)).Bottom(70)))
            .With(this);
        // Must follow the Screen call, because picnic gets its value inside that expression. The
        // script becomes part of picnic and moves the same figures that were placed above.
        var party = picnic.Add(new PicnicParty(picnic, basket, fox, bear, _player, bunny).Script());
        // The party is the last step, so it begins after the steps that unveil the scene.
        _showScenario = [.. Unveil(land, title, picnic), Call(party.Execute)];
        _hideScenario = [Sink(SceneObject)];
    }

    /// <summary>
    /// The action does nothing, but it must not be null, or the button would say "OK" instead of
    /// "Join".
    /// </summary>
    [Sample("picnic")]
    public static PicnicPopupData Invitation() => At(wins: 0, static () => { });

    /// <summary>
    /// Two of the three plates are full, and the null action stands for a player who has joined.
    /// </summary>
    [Sample("picnicJoined")]
    public static PicnicPopupData HalfWay() => At(wins: 2, join: null);

    [Inject]
    public void Inject(IPlayerUIPublicInfoService players) => _players = players;

    public void Initialize(PicnicPopupData data)
    {
        _join = data.Join;
        var player = _players.PlayerUIInfoData;
        // Without player info, icon 1 and frame 0 are shown. The guests below get the same
        // fallback icon, so change both together.
        _player.Show(player?.IconID ?? 1, player?.SocialAvatarUrl, player?.AvatarFrameIndex ?? 0);
        _guests.GiveWay(player?.IconID ?? 1);
        // The dishes repeat in order, and the first Wins plates are full. A target of 5 with 2
        // wins gives apple, donut, iceCream, apple, donut, of which only the first apple and donut
        // are visible.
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
        wins,
        Target: 3,
        new([
            new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.Coin, 150),
            new GenericRewardData(GenericRewardData.Basic, 4, (int)GiftType.Booster, 2)]),
        new BindableProperty<TimeSpan> { Value = TimeSpan.FromHours(31) }, join);

    /// <summary>The guests don't hop during a meal.</summary>
    private static SceneObject Guest(string animal, float size, float x, float ground) =>
        Standing(Figure($"{animal}Standing", size, phase: 0.5f + x / PopupWidth, hops: false), x, ground);

    /// <summary>
    /// An empty plate keeps its hidden dish. Child(1) is the dish because it is the second piece
    /// given to Group, so a change of that order would hide the wrong one.
    /// </summary>
    private static SceneObject Serving(string dish, bool isFull)
    {
        var plate = Group(220, 220, Icon("plate", 220).Bottom(-62), Icon(dish, 164).SceneObject.Bottom(38));
        plate.Child(1).Active = isFull;
        return plate;
    }

    private void GoOn()
    {
        // PicnicLiveOp's Join only starts the request, so the popup closes without waiting for the
        // backend's answer. A failure is told by a floating message instead.
        _join?.Invoke();
        Close();
    }
}
