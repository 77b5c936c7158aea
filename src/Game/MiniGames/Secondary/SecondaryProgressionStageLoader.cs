using static Quillfen.Nelvora.SecondaryProgression.Runtime.SecondaryProgressionConst;

namespace Quillfen.Nelvora.SecondaryProgression.Runtime;

/// <summary>Keeps the levels of the stages that were asked for in this run. None is fetched twice at once.</summary>
public interface ISecondaryProgressionStageLoader
{
    void SetConfig(SecondaryProgressionConfig config);
    Task<string?> LoadLevelJson(string stageId);

    /// <summary>Loads this many stages, starting at this index of the list. Returns false when one of them can't be loaded.</summary>
    Task<bool> PreloadLevels(int currentIndex, int count);

    /// <summary>Finds only levels that are here already.</summary>
    string? GetCachedLevelJson(string stageId);
}

public sealed class SecondaryProgressionStageLoader(ILogger _logger, SecondaryProgressionStageDataService _secondaryLevelDataService)
    : ISecondaryProgressionStageLoader
{
    private readonly Dictionary<string, string> _secondaryLevelsJson = [];
    private readonly Dictionary<string, Task<bool>> _levelsBeingLoaded = [];
    private SecondaryProgressionConfig? _cachedConfig;

    public void SetConfig(SecondaryProgressionConfig config) => _cachedConfig = config;

    public string? GetCachedLevelJson(string stageId) => _secondaryLevelsJson.GetValueOrDefault(stageId);

    public async Task<string?> LoadLevelJson(string stageId)
    {
        if (GetCachedLevelJson(stageId) is { } known)
            return known;
        if (_cachedConfig?.Stages is not { Count: > 0 } stages)
            _logger.Error($"Cannot load secondary level {stageId}: SecondaryProgression config not available", LOG_TAG);
        else if (stages.Find(stage => stage.Id == stageId) is not { } stage)
            _logger.Error($"Cannot load secondary level {stageId}: Stage not found in config", LOG_TAG);
        else
            await LoadSingleLevel(stage);
        return GetCachedLevelJson(stageId);
    }

    public async Task<bool> PreloadLevels(int currentIndex, int count) =>
        _cachedConfig?.Stages is { Count: > 0 } stages
        && Array.TrueForAll(await Task.WhenAll(stages.Skip(currentIndex).Take(count).Select(LoadSingleLevel)), static isLoaded => isLoaded);

    private async Task<bool> LoadSingleLevel(SecondaryStageConfig stage)
    {
        while (GetCachedLevelJson(stage.Id) == null)
        {
            // If another caller's attempt to load this stage fails, this one makes its own.
            if (!_levelsBeingLoaded.TryGetValue(stage.Id, out var running))
                return await (_levelsBeingLoaded[stage.Id] = Load(stage));
            await running;
        }
        return true;
    }

    private async Task<bool> Load(SecondaryStageConfig stage)
    {
        // The yield lets the caller store this task in the list before it goes on, so that later callers find it there.
        await Task.Yield();
        try
        {
            if (await _secondaryLevelDataService.GetLevelData(stage.configurationRef ?? "") is not { } level)
                return false;
            _secondaryLevelsJson[stage.Id] = level;
            return true;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            _logger.Error($"Failed to load secondary level {stage.Id}: {error.Message}", LOG_TAG);
            return false;
        }
        finally
        {
            _levelsBeingLoaded.Remove(stage.Id);
        }
    }
}
