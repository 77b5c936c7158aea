/*
 * Stands in for the running level when a rule needs one. It notes the start and end of a level as
 * text, and With gives it views whose answers come from a test's functions. Those views are
 * proxies made by Answering, which other tests also use to fake whole services. Each call on a
 * proxy ends in Answers.Invoke, which passes the method's name and arguments to the function.
 */
using System.Numerics;
using System.Reflection;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Items;

namespace Nelvora.Game.Tests.HoleGame.Rules;

/// <summary>A running level whose board answers only what a test has set.</summary>
public sealed class FakeLevel : IHoleGameController
{
    public List<string> Calls { get; } = [];
    public HoleGameLevelState? CurrentLevelState { get; init; }
    public HoleGameLevelView? LevelView { get; private init; }
    public HoleGameLevelLayout? CurrentLevelLayout => null;
    public HoleGameCachedAnalyticsData? CurrentAnalyticsData { get; } = new();

    /// <summary>
    /// Without a function for the hole, the player's view answers each question with inRange, so
    /// that fits just the calls that expect such a set.
    /// </summary>
    public static FakeLevel With(
        HoleGameLevelState state, IReadOnlySet<int> inRange, Func<string, object?[], object?> items,
        Func<string, object?[], object?>? hole = null) =>
        new()
        {
            CurrentLevelState = state,
            LevelView = new HoleGameLevelView
            {
                ItemsView = Answering<IHoleGameItemsView>(items),
                PlayerView = Answering<IHoleGamePlayerView>(hole ?? ((_, _) => inRange)),
                SurfaceView = null!,
                Camera = null!,
            },
        };

    public void StartLevel(HoleGameLevelLayout levelData, int levelDuration, int endTimeIndication, int levelId, bool isBonusLevel) =>
        Calls.Add($"start {levelId} for {levelDuration} s");
    public void DeinitializeLevel() => Calls.Add("end");
    public int GetInitialGoalItemAmount() => 0;
    public bool TryRemovePoolElement(string id) => false;
    public bool TryAddPoolElement(string id, Component element) => false;
    public HoleGameItemView CreateExternalItem(
        string itemId, Vector3 position, Quaternion rotation, float scale, bool isDynamicItem, bool isInLevelReward, bool isInFlight) =>
        throw new NotSupportedException();

    /// <summary>
    /// The function must return something that fits the called method's return type. A property
    /// arrives under its getter's name, such as get_Count.
    /// </summary>
    internal static T Answering<T>(Func<string, object?[], object?> answer) where T : class
    {
        // The proxy derives from Answers and implements T. The compiler can't see that link, hence
        // the detour over object.
        var made = DispatchProxy.Create<T, Answers>();
        ((Answers)(object)made).Answer = answer;
        return made;
    }

    /// <summary>
    /// DispatchProxy derives from this class at run time, so it must stay unsealed and keep a
    /// constructor without parameters.
    /// </summary>
    public class Answers : DispatchProxy
    {
        public Func<string, object?[], object?> Answer { get; set; } = static (_, _) => null;
        protected override object? Invoke(MethodInfo? method, object?[]? arguments) => Answer(method!.Name, arguments ?? []);
    }
}
