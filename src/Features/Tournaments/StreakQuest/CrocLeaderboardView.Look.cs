using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

public sealed partial class CrocLeaderboardView
{
    /// <summary>The height of the golden leaf above the middle of the screen.</summary>
    public const float Top = 428;

    /// <summary>The height of the prize's middle above the golden leaf.</summary>
    public const float PrizeOnLeaf = 122;

    /// <summary>The time from the player's jump to the landing on the golden leaf, in seconds.</summary>
    public const float ToLanding = 0.6f;

    private const float LowestLeaf = -857, HighestLeaf = 214, Aside = 262, NearSeconds = 0.9f;

    /// <summary>The hay into which players fall.</summary>
    private static readonly Vector2[] Hay = [new(258, -911), new(444, -915)];
    private static readonly Vector2 OnTheHay = new(344, -765);
    private static readonly Vector2[] AtTheFoot =
        [new(0, -909), new(-156, -941), new(156, -941), new(-280, -935), new(-216, -857), new(-396, -943), new(-488, -937)];

    private readonly SceneObject _land, _clouds, _leaves, _numbers, _crowd, _fallen;
    private readonly List<CrocStepEntryView> stepsEntriesView = [];
    private readonly List<StalkNumber> _stepNumbers = [];
    private readonly PlayerFigure[] _inTheHay =
    [
        .. Hay.Select(static (place, number) =>
            new PlayerFigure(164, standsStill: true, phase: 0.4f + 0.5f * number).At(place.X, place.Y + 26).Off()),
    ];

    /// <summary>The first is the player.</summary>
    private readonly List<CrocPlayerView> playersView;
    private readonly LocalizedText levelsPanelText, playersPanelText;
    private readonly ScenarioBase levelsPanelChangeCountScenario, playersPanelChangeCountScenario, winnerScenario, loserScenario, inProgressScenario;
    private readonly ScenarioBase playersNextStepSoundScenario = [Sound(SoundFxType.TileClick)],
        playersFallStepSoundScenario = [Sound(SoundFxType.PiggyCoinEnterFailed)];
    private readonly ParticleSystem _sparkles = Sparkles(700);

    public CrocLeaderboardView()
    {
        SceneObject levels, players, burst = Group(0, 0).At(0, Top + 80);
        burst.Add(_sparkles);
        playersView = [new CrocPlayerView(180, isOwn: true), .. Enumerable.Range(1, AtTheFoot.Length - 1).Select(static number =>
            new CrocPlayerView(number < 3 ? 132 : 118, isOwn: false, phase: 0.37f * number % 1))];
        Group(0, 0,
            _land = Group(CanvasRenderer.DesignWidth, CanvasRenderer.DesignHeight,
                BeanstalkLand.Garden(),
                BeanstalkLand.Curl(78, 170), BeanstalkLand.Curl(-78, -69), BeanstalkLand.Curl(78, -284),
                BeanstalkLand.Curl(-78, -522), BeanstalkLand.Curl(76, -732),
                BeanstalkLand.Stalk(Top), BeanstalkLand.CastleInTheClouds(),
                _leaves = Group(0, 0).At(0, 0), Prize.At(0, Top + PrizeOnLeaf), _numbers = Group(0, 0).At(0, 0),
                Icon("beanHay", 340).At(350, -839), _inTheHay[0], _inTheHay[1],
                _crowd = Group(0, 0).At(0, 0).Off(), burst,
                _fallen = Ribbon("You have fallen!", 720, Red, 108).Whole.At(0, 0).Off()).At(0, 0).Stays(),
            _clouds = Group(0, 0, BeanstalkLand.SeaOfClouds().At(0, 180), BeanstalkLand.Friends().At(0, -756)).At(0, 0).Off(),
            Counters = Sides(
                levels = (levelsPanelText = Counter("star", "", 210)).Whole.Corner(new(0, 1), 76, 222),
                players = (playersPanelText = Counter("team", "", 280)).Whole.Corner(new(1, 1), 36, 222)))
            .Fill().With(this);
        levels.Add(new TutorialObject(TutorialIdMap.StreakQuestFtueStep3));
        players.Add(new TutorialObject(TutorialIdMap.StreakQuestFtueStep4));
        // The first players are added last, so that they stand in front of the others.
        for (var index = playersView.Count - 1; index >= 0; index--)
            _crowd.Add(playersView[index].At(AtTheFoot[index].X, AtTheFoot[index].Y).SceneObject);
        levelsPanelChangeCountScenario = [Pulse(levels)];
        playersPanelChangeCountScenario = [Pulse(players)];
        inProgressScenario = [Hide(_fallen)];
        loserScenario = [Pause(0.8f), Pop(_fallen)];
        winnerScenario =
        [
            Call(() => OnTopReached?.Invoke()), Call(GoNear), Meanwhile(ComeFrom(_clouds, y: -1100, seconds: NearSeconds)),
            Pause(ToLanding), Call(_sparkles.Play), Sound(SoundFxType.GiftSound),
        ];
    }

    public CrocGrandPrizeView Prize { get; } = new();

    /// <summary>Shows the player's step, and the number of players who are still climbing.</summary>
    public SceneObject Counters { get; }

    /// <summary>Zooms in until the golden leaf fills the screen.</summary>
    private void GoNear()
    {
        const float scale = 1.62f, leaf = -160;
        var camera = PartMotion.Of(_land);
        _ = camera.Scale(scale, NearSeconds).Ease(Ease.InOutCubic);
        _ = camera.Offset(new Vector2(0, leaf - Top * scale), NearSeconds).Ease(Ease.InOutCubic);
    }

    private void BuildSteps(int count)
    {
        for (var step = stepsEntriesView.Count + 1; step <= count; step++)
        {
            var isTop = step == count;
            var side = isTop ? 0 : step % 2 == 0 ? 1 : -1;
            var height = isTop ? Top : HeightOf(step, count);
            var leaf = new CrocStepEntryView(step, new Vector2(side * Aside, height), Hay[step % Hay.Length], isTop);
            var number = new StalkNumber(step);
            _leaves.Add(leaf.SceneObject);
            _numbers.Add(number.At(side * 10, height - 6).SceneObject);
            stepsEntriesView.Add(leaf);
            _stepNumbers.Add(number);
        }
    }

    private static float HeightOf(float step, int count) => LowestLeaf + (HighestLeaf - LowestLeaf) * (step - 1) / Math.Max(count - 2, 1);

    /// <summary>
    /// Places the ribbon between two numbers on the stalk: as high as possible above the player in the hay, and away
    /// from the leaf on which the others stand.
    /// </summary>
    private void PlaceRibbon(int step)
    {
        var highest = Data.TargetPoint - 1.5f;
        _fallen.At(0, HeightOf(step < highest - 1 ? highest : Math.Max(highest - 2, 2.5f), Data.TargetPoint) + 4);
    }

    /// <summary>Shows the players who are still in the quest. They all stand on the same leaf.</summary>
    private void ShowCrowd(long step, bool withPlayer)
    {
        foreach (var (index, leaf) in stepsEntriesView.Index())
            leaf.ShowCrowd(index == step - 1 ? CountFrom(step) : 0, withPlayer);
        _stepNumbers.ForEach(number => number.Show(withPlayer ? step : step - 1));
    }
}
