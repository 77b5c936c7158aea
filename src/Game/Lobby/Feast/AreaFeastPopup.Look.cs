using System.Numerics;
using Modules.Gift.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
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

    private const float CloudsMeet = 0.5f, CloudsPart = 0.85f, Hop = 70, OutOfSight = 800;

    /// <summary>At the new island: then the lobby takes over by itself.</summary>
    private const float SecondsToLook = 4;

    /// <summary>Of the clouds, the farthest first: their places, and how large they are. Together they hide the screen; each comes from its own side.</summary>
    private static readonly (float X, float Y, float Width)[] CloudBank =
    [
        (-360, 1160, 1300), (380, 1060, 1400), (-400, 760, 1400), (340, 660, 1300), (-340, 360, 1300), (400, 270, 1400), (-400, -20, 1400), (360, -130, 1300),
        (-350, -420, 1300), (400, -500, 1400), (-400, -800, 1400), (350, -890, 1300), (-360, -1170, 1300), (390, -1240, 1400),
    ];

    private readonly SceneObject _place = Group(0, 0, NightSky()).Fill(), _island = Group(0, 0).Fill(), _nextSky = Group(0, 0).Fill(), _nextIsland = Group(0, 0).Fill();
    private readonly LocalizedText _name = FeastTitle(""), _done = Tag("Area complete!", 640, Orange, 96), _nextName = FeastTitle("");
    private readonly FloatingRewards _prizes = new(250);
    private readonly ScenarioBase _feastScenario, _landingScenario, _goHomeScenario;
    private readonly SceneObject[] _clouds = [.. CloudBank.Select(static cloud => Icon("cloudBank", cloud.Width).At(cloud.X, cloud.Y).SceneObject)];

    [Template(Address)]
    public AreaFeastPopup()
    {
        var isNew = Tag("", 460, Orange, 96);
        isNew.SetLocalization("level_complete_unlock_content_block", "New area");
        SceneObject ribbon = _name.Whole, done = _done.Whole, nextRibbon = _nextName.Whole, newTag = isNew.Whole;
        SceneObject chest = _prizes.SceneObject, claim = Button("Claim", Claim).SceneObject, go = Button("Let's go!", Close).SceneObject;
        var (fires, confetti, clouds, dust) = (Group(0, 0).At(0, 0), Confetti(), Group(0, 0, _clouds).At(0, 0), Sparkles(900));
        var window = GameHost.Current.Part<CanvasRenderer>().ScreenUnits;
        clouds.Transform.LocalScale = new(MathF.Max(window.X / CanvasRenderer.DesignWidth, window.Y / CanvasRenderer.DesignHeight));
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
            Hide(chest, claim), Sound(SoundFxType.CurtainClosing), Call(GatherClouds), Show(clouds), Wait(CloudsMeet),
            Show(_nextSky), Hide(_place, _island, fires, confetti, ribbon, done), Call(EnterArea), Call(PartClouds), Sound(SoundFxType.CurtainOpening), Wait(0.3f), Call(Land), Wait(0.3f),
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
            _ = PartMotion.Of(cloud).Offset(Vector2.Zero, CloudsMeet).From(Aside(cloud)).Ease(Ease.OutQuad);
    }

    private void PartClouds()
    {
        foreach (var cloud in _clouds)
            _ = PartMotion.Of(cloud).Offset(Aside(cloud), CloudsPart).Ease(Ease.InOutSine);
    }

    /// <summary>Out of sight. The larger ones are nearer, and faster.</summary>
    private static Vector2 Aside(SceneObject cloud) => new(MathF.CopySign(Placing.RectOf(cloud).Size.X, Placing.RectOf(cloud).AnchoredPosition.X), 0);

    /// <summary>Heavy as it is, it sinks a little too low, and swings back.</summary>
    private void Land() => PartMotion.Of(_nextIsland).Offset(Vector2.Zero, 0.8f).From(new Vector2(0, 1700)).Ease(Ease.OutBack, 1);
}
