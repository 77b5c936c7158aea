/*
 * Plays stages from the game's content through StageTrial and checks how they end. The private
 * Play method loads a stage's JSON, shortens it, draws one line and runs the host until the trial
 * is over. It hands back the end state, the stars and the attackers' last places for the tests to
 * compare. The seed varies an attempt, so tests repeat a stage over several seeds or replay one.
 */
using System.Numerics;
using Nelvora.Engine.Storage;
using Nelvora.Game.StartUp;
using Newtonsoft.Json;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SecondaryProgression.Runtime;

namespace Nelvora.Features.Tests.SaveThePiggy;

/// <summary>Each stage is really played, by a scripted finger that draws.</summary>
public sealed class StageTests() : FeatureTests(typeof(StageTrial).Assembly)
{
    /// <summary>
    /// Duration replaces the value in the stage's JSON, and Play lets an attempt run up to 4 * 8 =
    /// 32 before it fails.
    /// </summary>
    private const int Seeds = 20, Duration = 8;

    private static readonly List<Vector2> UselessLine = [new(-1.5f, 8.5f), new(-0.8f, 8.5f), new(0, 8.5f)];

    public static TheoryData<int> Stages => [.. Enumerable.Range(1, 10)];

    /// <summary>Players pay for the hint with a video.</summary>
    [Theory]
    [MemberData(nameof(Stages))]
    public void TheHintLineWinsWithThreeStarsWhateverTheBeesDo(int stage)
    {
        // The seed stands on both sides, so a failure shows which of the 20 attempts went wrong.
        for (var seed = 1; seed <= Seeds; seed++)
            Assert.Equal((seed, GameState.Win, 3), (seed, Play(stage, seed, out var stars, out _), stars));
    }

    [Theory]
    [MemberData(nameof(Stages))]
    public void AUselessLineLoses(int stage)
    {
        for (var seed = 1; seed <= 3; seed++)
            Assert.Equal(GameState.Lose, Play(stage, seed, out _, out _, UselessLine));
    }

    /// <summary>A player who wants to show somebody an attempt must see the same again.</summary>
    [Fact]
    public void TheSameSeedGivesTheSameAttemptToTheLastBit()
    {
        // Seed 7 must give equal places twice, without any tolerance. Seed 8 proves that the
        // places depend on the seed at all.
        Play(10, 7, out _, out var first);
        Play(10, 7, out _, out var second);
        Play(10, 8, out _, out var other);
        Assert.Equal(first, second);
        Assert.NotEqual(first, other);
    }

    [Fact]
    public void APlayerCanPlayAStageWhoseFileHasAnEmptyEntry() => Play(1, 1, out _, out _, change: static stage =>
    {
        stage.Characters!.Add(null);
        stage.Attackers!.Add(null);
        (stage.Blockers ??= []).Add(null);
        (stage.Helpers ??= []).Add(null);
        (stage.Decorations ??= []).Add(null);
        stage.Elements!.Add(null);
    });

    /// <summary>The backend may also take back stages that the player has won, and a stage needn't have a prize.</summary>
    [Fact]
    public void TheListOfStagesMayChangeAtAnyTime()
    {
        // Index 3 lies beyond the only stage in this list, and validation must still return null.
        var data = SecondaryProgressionUtility.CreateMiniGameData(
            "secondary", "save_the_piggy", "piggies", new() { Stages = [new() { Id = "piggy01" }] });
        Assert.Null(MiniGameUtils.ValidateData(data, new() { StageIndex = 3 }, new SaveThePiggyKind()));
    }

    private static GameState Play(
        int number, int seed, out int stars, out List<Vector2> places,
        List<Vector2>? line = null, Action<SaveThePiggyStageData>? change = null)
    {
        GameParts.MakeKnown();
        using var host = NewHost();
        var stage = JsonConvert.DeserializeObject<SaveThePiggyStageData>(
            File.ReadAllText(Path.Combine(host.Part<GameFolders>().Content, "stages", $"piggy{number:00}.json")))!;
        stage.Duration = Duration;
        // The change comes before the trial is made, so the trial is built from the altered stage.
        change?.Invoke(stage);
        var trial = new StageTrial(stage, seed);
        trial.Draw(line ?? stage.HintLine!.Points!);
        Assert.True(host.RunUntil(() => trial.IsOver, 4 * Duration));
        // The results are read before DeinitializeStage takes the stage down.
        var state = trial.CurrentStageState;
        (stars, places) = (state.Stars.Value, state.AttackerViews.ConvertAll(static bee => bee.Place));
        var end = trial.CurrentState;
        trial.DeinitializeStage();
        return end;
    }
}
