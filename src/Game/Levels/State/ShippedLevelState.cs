using Levels.ConfigSource;

namespace Levels;

/// <summary>Stands in for the backend's list of levels as long as none has ever come: the shipped ones, the later ones again and again.</summary>
public sealed class ShippedLevelState
{
    private const int Ahead = 8;

    private (int Progress, LevelStateData? Data) _made = (-1, null);

    public LevelStateData For(int progress)
    {
        if (_made.Data == null || _made.Progress != progress)
            _made = (progress, new LevelStateData { ProgressionLevels = [.. Enumerable.Range(Math.Max(progress, 0), Ahead).Select(LevelAt)] });
        return _made.Data!;
    }

    private static LevelConfig LevelAt(int index)
    {
        var (levels, again) = (LevelCatalogue.Levels, LevelCatalogue.Repeated);
        var level = index < levels.Count ? levels[index] : again[(index - levels.Count) % again.Count];
        return new LevelConfig { LevelIndex = index, ConfigurationName = "shipped", UniqTileBoardModels = level.UniqTileBoardModels };
    }
}
