namespace Nelvora.Game.HoleGame.Hole;

/// <summary>How much larger the hole is at each of its levels. Past the end of a table it goes on growing.</summary>
internal static class ScaleTable
{
    private const float GrowthPastTheEnd = 1.1f;

    public static float GetScaleMultiplierGeneric(float[] table, int level) =>
        level < table.Length ? table[level] : table[^1] * MathF.Pow(GrowthPastTheEnd, level - table.Length + 1);

    /// <summary>Returns the same steps, reduced by a factor.</summary>
    public static float[] Damped(float[] table, float factor)
    {
        var first = table.Length > 0 ? table[0] : 1;
        return [.. table.Select(entry => first + (entry - first) * factor)];
    }
}
