using Common.ScenarioEditor;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>A duck that hangs on a balloon for each of its lives.</summary>
internal sealed class BalloonDuck : Component, IAreYouSureContentItemView
{
    /// <summary>How high balloons and duck are together, for a duck of one.</summary>
    public const float Height = 2.1f;

    private static readonly (Look Look, float X, float Turn)[] Kinds = [(Blue, 0, 2), (Pink, -0.05f, 25), (Green, 0.05f, -23)];

    private readonly SceneObject[] _balloons;

    public BalloonDuck(float size)
    {
        _balloons = [.. Kinds.Select(kind => TripArt.Balloon(kind.Look, size * 0.62f).Bottom(size * 0.72f, size * kind.X).Turn(kind.Turn))];
        // The one in the middle is the last to go, and stands in front of the others.
        Group(size, size * Height, _balloons[2], _balloons[1], _balloons[0], Icon("duck", size).SceneObject.Bottom(0)).With(this);
        Lives = SceneObject.Add(new GenericProgressLifeComponent
        {
            idleLifeScenarios = ForEach(left => [Call(() => Keep(left))]),
            increaseLifeScenarios = ForEach(Blow),
            increaseLifeInAirScenarios = ForEach(Blow),
            decreaseLifeScenarios = [.. Enumerable.Range(1, Kinds.Length).Select(before => new ScenarioList([.. Enumerable.Range(0, before).Select(left => Burst(before, left))]))],
        });
    }

    public GenericProgressLifeComponent Lives { get; }

    [Template("BalloonTripStake")]
    public static SceneObject Stake() => new BalloonDuck(120).SceneObject;

    public void Init(IAreYouSureContentItemData itemData)
    {
        if (itemData is GenericProgressAreYouSureContentItemData data)
            Keep(data.Life);
    }

    public void Keep(int left)
    {
        foreach (var (i, balloon) in _balloons.Index())
            balloon.Active = i < left;
    }

    private static List<ScenarioBase> ForEach(Func<int, ScenarioBase> make) => [.. Enumerable.Range(1, Kinds.Length).Select(make)];

    private ScenarioBase Blow(int now) => Scenario.Of(
        [.. _balloons.Take(now).SelectMany(static balloon => (BaseCommand[])[Sound(SoundFxType.LotusAppear), Call(() => PopIfGone(balloon))])]);

    private static Task PopIfGone(SceneObject balloon) => balloon.Active ? Task.CompletedTask : Scenario.Of([Pop(balloon, 0.3f)]).ExecuteCommandsSafe();

    private ScenarioBase Burst(int before, int left) => Scenario.Of(
        [.. _balloons[left..before].Reverse().SelectMany(static balloon => (BaseCommand[])[Sound(SoundFxType.BoxRemoval), Pulse(balloon, 1.35f, 0.16f), Steps.Hide(balloon), Wait(0.15f)])]);
}
