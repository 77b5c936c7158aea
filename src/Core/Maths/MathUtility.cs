using System.Numerics;

namespace Nelvora.Core.Maths;

public static class MathUtility
{
    public static float GetPercentage(float percentage, int currentIndex, int total) => (currentIndex + percentage) / total;

    /// <summary>The next lower multiple of the base.</summary>
    public static int BaseNumber(int number, int baseNumber) => baseNumber * (int)MathF.Floor((float)number / baseNumber);

    /// <summary>From 0 up to but not including 360 degrees.</summary>
    public static float NormalizeAngle(float angle)
    {
        angle %= 360;
        if (angle < 0)
            angle += 360;
        // The least angle below 0 is rounded up to a whole turn.
        return angle < 360 ? angle : 0;
    }

    /// <summary>Whether an angle lies on the way from the second bound up to the first, over 360 degrees if they are far apart.</summary>
    public static bool IsAngleBetween(float angle, float min, float max) =>
        max - min > 180 ? (angle >= max && angle <= 360) || (angle >= 0 && angle <= min) : angle >= max && angle <= min;

    /// <summary>Whether an item, seen from above, lies between two neighbouring directions of a sorted list.</summary>
    public static bool IsItemInCorner(Vector3 center, Vector3 item, List<float>? cornerAngles)
    {
        if (cornerAngles is not { Count: >= 2 })
            return false;
        var angle = NormalizeAngle(float.RadiansToDegrees(MathF.Atan2(item.Z - center.Z, item.X - center.X)));
        for (var i = 0; i < cornerAngles.Count; i++)
        {
            if (IsAngleBetween(angle, cornerAngles[i], cornerAngles[(i + 1) % cornerAngles.Count]))
                return true;
        }
        return false;
    }
}
