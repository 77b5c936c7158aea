/*
 * Keeps one level's change to the hole's experience, as a percentage and the hole size it starts
 * at, and computes changed tables of values. GetTreatedXpValues works only on its arguments, so
 * the stored pair has to be passed in.
 */
namespace Levels;

/// <summary>How much easier, or harder, the hole grows in this level.</summary>
public interface IDlbXpTreatmentProvider
{
    int[] GetTreatedXpValues(int[] baseXpValues, int applyFromHoleSize, float treatmentPercent);

    /// <summary>In percent, or null in an unchanged level.</summary>
    float? GetCurrentXpTreatment();
    int GetApplyFromHoleSize();
    void SetXpTreatment(float treatmentPercent, int applyFromHoleSize);
    void Clear();
}

public sealed class DlbXpTreatmentProvider : IDlbXpTreatmentProvider
{
    private float? _currentTreatmentPercent;
    private int _applyFromHoleSize;

    /// <summary>
    /// The index in the array is the hole size. Even at 0 percent, odd values from
    /// applyFromHoleSize on become even.
    /// </summary>
    public int[] GetTreatedXpValues(int[] baseXpValues, int applyFromHoleSize, float treatmentPercent) =>
        [.. baseXpValues.Select((xp, size) => size < applyFromHoleSize ? xp : RoundToNearestEven((treatmentPercent / 100 + 1) * xp))];

    public float? GetCurrentXpTreatment() => _currentTreatmentPercent;
    public int GetApplyFromHoleSize() => _applyFromHoleSize;
    public void SetXpTreatment(float treatmentPercent, int applyFromHoleSize) =>
        (_currentTreatmentPercent, _applyFromHoleSize) = (treatmentPercent, applyFromHoleSize);
    public void Clear()
    {
        _currentTreatmentPercent = null;
        _applyFromHoleSize = 0;
    }

    private static int RoundToNearestEven(float value)
    {
        // At 50 percent, 15 becomes 22.5, which MathF.Round takes to the even 22; 14 becomes 21,
        // and the added low bit lifts it to 22.
        var whole = (int)MathF.Round(value);
        return whole + (whole & 1);
    }
}
