using System.Numerics;
using Modules.Gift.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Feast;

public sealed partial class AreaFeastPopup
{
    public const string Address = "Popups/AreaFeastPopup";

    private const float CloudsPart = 0.8f, Hop = 70, OutOfSight = 800;

    /// <summary>At the new island: then the lobby takes over by itself.</summary>
    private const float SecondsToLook = 4;

    /// <summary>Of the clouds: their places, and how large they are. Together they hide the screen.</summary>
    private static readonly (float X, float Y, float Width)[] CloudBank =
    [
        (-380, 1080, 1300), (420, 1020, 1400), (60, 840, 1400), (-300, 560, 1300), (460, 380, 1200), (-480, 180, 1200), (260, 20, 1400), (-260, -220, 1400), (420, -440, 1300), (-440, -620, 1300),
        (240, -860, 1400), (-300, -1060, 1300), (420, -1180, 1200),
    ];

    private readonly SceneObject _place = Group(0, 0, NightSky()).Fill(), _island = Group(0, 0).Fill(), _nextSky = Group(0, 0).Fill(), _nextIsland = Group(0, 0).Fill();
    private readonly LocalizedText _name = FeastTitle(""), _done = Tag("Area complete!", 640, Orange, 96), _nextName = FeastTitle("");
    private readonly FloatingRewards _prizes = new(250);
    private readonly ScenarioBase _feastScenario, _landingScenario, _goHomeScenario;
    private readonly SceneObject[] _clouds = [.. CloudBank.Select(static cloud => Group(0, 0, SkyCloud(cloud.Width, 1, new Vector2(0.5f))).At(cloud.X, cloud.Y))];

    [Template(Address)]
    public AreaFeastPopup()
    {
        var isNew = Tag("", 460, Orange, 96);
        isNew.SetLocalization("level_complete_unlock_content_block", "New area");
        SceneObject ribbon = _name.Whole, done = _done.Whole, nextRibbon = _nextName.Whole, newTag = isNew.Whole;
        SceneObject chest = _prizes.SceneObject, claim = Button("Claim", Claim).SceneObject, go = Button("Let's go!", Close).SceneObject;
        var (fires, confetti, clouds, dust) = (Group(0, 0).At(0, 0), Confetti(), Group(0, 0, _clouds).At(0, 0), Sparkles(900));
        var (leftPaper, rightPaper) = (Cannon(68), Cannon(112));
        var fireworks = Rockets.Over(fires);
        Screen(
            Glass(),
            _place.Off(), _island.Off(), fires, confetti.Off(), ribbon.Off(), done.Top(392).Off(), chest.Bottom(440).Off(), claim.Bottom(FeastButton).Off(),
            _nextSky.Off(), Group(0, 0).At(0, 40).With(dust), _nextIsland.Off(),
            Group(0, 0).Corner(Vector2.Zero, -20, 500).With(leftPaper), Group(0, 0).Corner(Vector2.UnitX, -20, 500).With(rightPaper), clouds.Off(), nextRibbon.Off(), newTag.Top(392).Off(), go.Bottom(FeastButton).Off())
            .With(this);
        _feastScenario =
        [
            Sound(SoundFxType.Win), Show(_place, _island, confetti), Meanwhile(Emerge(SceneObject, seconds: 0.35f)), ComeFrom(ribbon, y: 500, seconds: 0.4f),
            Call(() => fireworks.ExecuteSafe()), Call(Jump), Meanwhile(Pop(done)), Wait(0.15f), Sound(SoundFxType.GiftSound), Meanwhile(Pop(chest)), Wait(0.25f), Pop(claim),
        ];
        _landingScenario =
        [
            Hide(chest, claim), Sound(SoundFxType.CurtainClosing), Call(GatherClouds), Show(clouds), Wait(0.25f),
            Fade(_nextSky, 1, 0.15f, from: 0), Hide(_place, _island, fires, confetti, ribbon, done), Call(EnterArea), Call(PartClouds), Wait(0.1f), Sound(SoundFxType.CurtainOpening), Call(Land), Wait(0.3f),
            Meanwhile(ComeFrom(nextRibbon, y: 500, seconds: 0.4f)), Wait(0.2f), Call(dust.Play), Call(leftPaper.Play), Call(rightPaper.Play), Haptic(), Sound(SoundFxType.Win), Meanwhile(Pop(newTag)), Wait(0.1f),
            Call(() => _hideScenario = _goHomeScenario), Pop(go), Hide(clouds), Wait(SecondsToLook), Call(Close),
        ];
        _hideScenario = [Sink(SceneObject)];
        _goHomeScenario =
        [
            Meanwhile(Move(nextRibbon, y: OutOfSight, seconds: 0.3f)), Meanwhile(Move(newTag, y: OutOfSight, seconds: 0.3f)), Move(go, y: -OutOfSight, seconds: 0.3f),
            Hide(_nextSky, _nextIsland), Call(UncoverLobby), Fade(SceneObject, 0, 0.45f),
        ];
    }

    [Sample("areaFeast")]
    public static AreaNews Garden() => new(
        new()
        {
            Id = "Sunny Garden",
            State = ContentBlockState.Claimable,
            NextBlockUnlockLevel = 15,
            Rewards = new GenericRewardsData([new GenericRewardData("basic", 0, (int)GiftType.Coin, 200), new GenericRewardData("basic", 4, (int)GiftType.Booster, 2)]),
        },
        ToyTown().Next);

    [Sample("newPlace")]
    public static AreaNews ToyTown() => new(null, new() { name = "Toy Town", background = new() { androidRef = "toyTown" } });

    /// <summary>For joy.</summary>
    private void Jump() => PartMotion.Of(_island).Offset(Vector2.Zero, 0.5f).From(new Vector2(0, Hop)).Ease(Ease.OutBounce);

    private void GatherClouds()
    {
        foreach (var cloud in _clouds)
        {
            var motion = PartMotion.Of(cloud);
            _ = motion.Alpha(1, 0.25f).From(0).Ease(Ease.Linear);
            _ = motion.Offset(Vector2.Zero, 0.4f).From(Aside(cloud) / 2).Ease(Ease.OutCubic);
        }
    }

    private void PartClouds()
    {
        foreach (var cloud in _clouds)
        {
            var motion = PartMotion.Of(cloud);
            _ = motion.Alpha(0, CloudsPart).Ease(Ease.Linear);
            _ = motion.Offset(Aside(cloud), CloudsPart).Ease(Ease.OutQuad);
        }
    }

    private static Vector2 Aside(SceneObject cloud) => new(MathF.CopySign(1100, Placing.RectOf(cloud).AnchoredPosition.X), 0);

    /// <summary>Heavy as it is, it sinks a little too low, and swings back.</summary>
    private void Land() => PartMotion.Of(_nextIsland).Offset(Vector2.Zero, 0.8f).From(new Vector2(0, 1700)).Ease(Ease.OutBack, 1);
}
