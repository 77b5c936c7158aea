/*
 * Runs whole scripts from their stored JSON. A test adds the text of its steps with Store, then
 * lets the script read and play them while the host's clock advances. The constructor saves the
 * Calls component under the key "calls", by which CallMethod steps find it, and its Made list
 * records which steps ran and in what order.
 */
using Common.ScenarioEditor;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Newtonsoft.Json;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Tests.Presentation.Scenarios;

public sealed class ScenarioTests : IDisposable
{
    /// <summary>
    /// Ends with a dot so that a step's name can follow directly. One test repeats the namespace
    /// after it, because that step's class lives in a namespace nested under the same name.
    /// </summary>
    private const string Actions = "Common.ScenarioEditor.ScenarioActions.";

    private readonly GameHost _host = new();
    private readonly Calls _calls = new();
    private readonly Scenario _script = new();

    public ScenarioTests()
    {
        _host.World.Add(new SceneObject("view").With(_calls).With(_script));
        _script.Save("calls", _calls);
    }

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// First runs at once. The delay of 1 s isn't awaited, so Second follows after only 0.5 s, and
    /// the run ends then without waiting for the longer delay.
    /// </summary>
    [Fact]
    public void OnlyAwaitedStepsHoldTheScript()
    {
        Store(Call("First"), Delay(1, waits: false), Delay(0.5f), Call("Second"));
        var run = _script.ExecuteCommands();
        Assert.True(_script.IsInExecution);
        _host.Run(0.45f);
        Assert.Single(_calls.Made);
        _host.Run(0.1f);
        Assert.Equal(["First", "Second"], _calls.Made);
        Assert.True(run.IsCompletedSuccessfully && !_script.IsInExecution);
    }

    /// <summary>
    /// The cancelled run calls First and never reaches Second. If the script may play again, the
    /// later Execute adds First and Second, which makes 3 calls; otherwise it adds none.
    /// </summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 3)]
    public void ACancelledScriptStartsNoFurtherStepAndPlaysAgainOnlyIfItMay(bool uncancels, int calls)
    {
        Store(Call("First"), Delay(0.5f), Call("Second"));
        _script.uncancelTokenOnPlay = uncancels;
        var run = _script.ExecuteCommands();
        _script.CancelExecution();
        _script.Execute();
        _host.Run(1);
        // Cancelling ends the run's task normally, so whoever awaits it gets no exception.
        Assert.True(run.IsCompletedSuccessfully);
        Assert.Equal(calls, _calls.Made.Count);
    }

    [Fact]
    public void ATokenFromOutsideEndsTheWaitAtOnce()
    {
        Store(Delay(0.5f), Call("First"));
        using var outside = new CancellationTokenSource();
        var run = _script.ExecuteScenarioWithToken(outside.Token);
        _host.Run(0.1f);
        Assert.False(run.IsCompleted);
        outside.Cancel();
        _host.Run(1);
        // A token that is cancelled beforehand gives a run that is complete at once and calls
        // nothing.
        Assert.True(run.IsCompletedSuccessfully && _script.ExecuteScenarioWithToken(outside.Token).IsCompletedSuccessfully);
        Assert.Empty(_calls.Made);
    }

    /// <summary>
    /// The third text names no type and can't be read. The first run fails before playing even the
    /// readable steps; the next one plays the two before the bad text, and the step after it is
    /// left out.
    /// </summary>
    [Fact]
    public void AScriptKeepsTheStepsBeforeAnUnreadableOne()
    {
        Store(Call("First"), Call("Second"), "{}", Call("First"));
        Assert.IsAssignableFrom<JsonException>(_script.ExecuteCommands().Exception?.InnerException);
        Assert.Empty(_calls.Made);
        _script.Execute();
        Assert.Equal(["First", "Second"], _calls.Made);
    }

    /// <summary>
    /// These types are real but aren't steps. A list is accepted as the value of a step's field, as
    /// the next test shows, but not as a step itself.
    /// </summary>
    [Theory]
    [InlineData("System.IO.FileInfo")]
    [InlineData("Common.ScenarioEditor.Scenario")]
    [InlineData("System.Collections.Generic.List`1[[System.String, mscorlib]]")]
    public void AScriptCanNameOnlySteps(string type)
    {
        Store($$"""{"$type": "{{type}}, Module", "fileName": "x"}""");
        Assert.IsAssignableFrom<JsonException>(_script.ExecuteCommands().Exception?.InnerException);
    }

    /// <summary>
    /// Reading goes by the type's name and takes any of the assembly names used here. It ignores
    /// the case of a field's name, skips unknown fields and leaves a reference empty when its guid
    /// is unknown.
    /// </summary>
    [Fact]
    public void StoredFormsOfListsAndReferencesAreRead()
    {
        Store($$"""
            {"$type": "{{Actions}}Common.ScenarioEditor.ScenarioActions.PlayLegacyAnimationCommand, Old",
             "proxyanimations": {"$type": "{{Actions}}ProxyObjectSaver`1[[Nelvora.Engine.Motion.Animator, Old]], Old", "guid": "gone"},
             "AnimationClipNames": {"$type": "System.Collections.Generic.List`1[[System.String, mscorlib]], mscorlib", "$values": ["a", "b"]}, "unknown": 1}
            """);
        // Fills Commands here without a run of the script.
        _script.MuteWarmUpIgnoreCommands();
        dynamic step = Assert.Single(_script.Commands);
        Assert.Equal(["a", "b"], (List<string>)step.AnimationClipNames);
        Assert.Equal(("gone", null), ((string)step.proxyAnimations.guid, (object?)step.proxyAnimations.value));
    }

    /// <summary>
    /// Without a pause of a frame between rounds, a loop of steps that never wait would not return
    /// from Execute. Once the object is destroyed, at most one more round may come, where twelve
    /// frames would bring about twelve.
    /// </summary>
    [Fact]
    public void ALoopThatNeverWaitsRunsOnceAFrame()
    {
        Store(Call("First"));
        _script.loopScenario = true;
        _script.Execute();
        _host.Run(5 / 60f);
        Assert.InRange(_calls.Made.Count, 5, 6);
        _script.SceneObject.Destroy();
        _host.Run(0.2f);
        Assert.InRange(_calls.Made.Count, 5, 7);
    }

    [Fact]
    public void ARunBehindTheScenesIsSilentForGood()
    {
        Store(
            $$"""{"$type": "{{Actions}}PlaySoundCommand, M"}""",
            $$"""{"$type": "{{Actions}}HapticFeedbackCommand, M"}""",
            $$"""{"$type": "{{Actions}}StopSoundCommand, M"}""");
        _script.MuteWarmUpIgnoreCommands();
        // Sound and haptic steps are muted. Stopping a sound makes no noise of its own and stays
        // active.
        Assert.Equal([true, true, false], _script.Commands.Select(step => step.muted));
    }

    private void Store(params string[] steps) => _script.commandsJson.AddRange(steps);

    private static string Delay(float seconds, bool waits = true) =>
        $$"""{"$type": "{{Actions}}DelayCommand, M", "WaitForComplete": {{(waits ? "true" : "false")}}, "_secondsToWait": {{seconds}}}""";

    private static string Call(string method) =>
        $$"""{"$type": "{{Actions}}CallMethod, M", "_methodName": "{{method}}", "_script": {"guid": "calls"} }""";

    private sealed class Calls : Component
    {
        public List<string> Made { get; } = [];
        public void First() => Made.Add("First");
        public void Second() => Made.Add("Second");
    }
}
