/*
 * Plays the steps of a badge update by passing each piece of data to the component that can show
 * it. Init fills a table from data type to action, and ShowProgress looks up each piece there, so
 * Init has to run first or the steps pass without any effect. Components are optional: what
 * belongs to a missing one is skipped. The component classes below write their text and start a
 * scenario, or call back to the icon.
 */
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Shows on an icon what has happened since the player last saw it, step by step: the old rank, the new points, the new rank.</summary>
public sealed class TournamentBadgeViewController(
    TournamentRankComponent? _rankComponent, TournamentStatusComponent? _statusComponent, TournamentAccumulationComponent? _accumulationComponent)
{
    /// <summary>
    /// Keys are exact runtime types, so a subclass of a listed type needs an entry of its own.
    /// </summary>
    private readonly Dictionary<Type, Func<BaseComponentData, Task>> _componentsActions = [];

    public void Init()
    {
        _componentsActions.Clear();
        if (_rankComponent is { } rank)
        {
            _componentsActions[typeof(HideRankComponentData)] = _ => rank.HideRank();
            _componentsActions[typeof(RankIdleComponentData)] = data => rank.ShowIdleProgress((RankIdleComponentData)data);
            // The cast requires RankUpdateComponentData to be a kind of RankIdleComponentData.
            _componentsActions[typeof(RankUpdateComponentData)] = data => rank.ShowProgress((RankIdleComponentData)data);
        }
        if (_accumulationComponent is { } accumulation)
            _componentsActions[typeof(AccumulationComponentData)] = data => accumulation.ShowAccumulation((AccumulationComponentData)data);
        if (_statusComponent is { } status)
            _componentsActions[typeof(TournamentStatusComponentData)] = _ => status.ShowStatusUpdate();
    }

    /// <summary>The animations of one step play together.</summary>
    public async Task ShowProgress(TournamentViewData? viewData, CancellationToken token)
    {
        // A step starts when the previous one has ended. Cancelling the token ends the waiting
        // with an exception, but doesn't itself stop scenarios that are already running.
        foreach (var step in viewData?.Steps ?? [])
            await Task.WhenAll(
                [.. step.Components.Select(data => _componentsActions.GetValueOrDefault(data.GetType())?.Invoke(data) ?? Task.CompletedTask)])
                .WaitAsync(token);
    }
}

public sealed class TournamentRankComponent(
    LocalizedText _accumulationText, ScenarioBase _showRankScenario, ScenarioBase _hideRankScenario, ScenarioBase _improvesScenario)
{
    public Task HideRank() => _hideRankScenario.ExecuteCommandsSafe();
    public Task ShowIdleProgress(RankIdleComponentData data) => Show(data, _showRankScenario);
    public Task ShowProgress(RankIdleComponentData data) => Show(data, _improvesScenario);

    private Task Show(RankIdleComponentData data, ScenarioBase effect)
    {
        // The text is written before the effect starts, so the animation shows the new rank.
        _accumulationText.SetNonLocalizedText($"{data.Rank}");
        return effect.ExecuteCommandsSafe();
    }
}

/// <param name="_updateStatus">The icon knows its looks.</param>
public sealed class TournamentStatusComponent(Action _updateStatus)
{
    public Task ShowStatusUpdate()
    {
        // Runs at once, so this part of a step takes no time.
        _updateStatus();
        return Task.CompletedTask;
    }
}

public sealed class TournamentAccumulationComponent(LocalizedText _accumulationText, ScenarioBase _accumulationScenario)
{
    public Task ShowAccumulation(AccumulationComponentData data)
    {
        _accumulationText.SetNonLocalizedText($"+{data.AccumulationPoints}");
        return _accumulationScenario.ExecuteCommandsSafe();
    }
}
