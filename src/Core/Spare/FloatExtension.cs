namespace Nelvora.Core.Maths;

/// <summary>Numbers in another range.</summary>
public static class FloatExtension
{
    /// <summary>Moves a value from one range into another, also beyond its ends.</summary>
    public static float Remap(this float from, float fromMin, float fromMax, float toMin, float toMax) =>
        (from - fromMin) / (fromMax - fromMin) * (toMax - toMin) + toMin;
}

/// <summary>A step of a hash.</summary>
public static class HashGenerator
{
    public static void HashMultiply(int currentHash, int multiplyPrime, int value, out int finalHash) =>
        finalHash = unchecked(currentHash * multiplyPrime + value);
}
