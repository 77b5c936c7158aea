using Modules.HoleGame.Runtime.Data;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Views;
using Nelvora.Game.Autoplay;
using Nelvora.Game.Screens;
using Nelvora.Game.StartUp;

namespace Nelvora.Game.Tests.Autoplay;

public sealed class LevelExamTests
{
    /// <summary>In the second a ferry has to be taken, in the third a gate and a chest have to be opened.</summary>
    [Fact]
    public void WhoKnowsTheWayWinsInTimeAndWhoWandersDoesNot()
    {
        Templates.Scan(typeof(GameScenes).Assembly);
        ReflectionUtility.Register(typeof(NelvoApplication).Assembly, typeof(UIContainer).Assembly, typeof(GameScenes).Assembly);
        using var exam = new LevelExam();
        foreach (var level in (int[])[1, 12, 23])
        {
            var result = exam.Try(level);
            Assert.True(result is { IsWon: true } && result.Seconds < result.Limit * 0.9f, $"level {level}: {result}");
        }
        Assert.Equal(HoleGameLoseReason.TimeOver, exam.Try(10, seed: 10).Reason);
    }
}
