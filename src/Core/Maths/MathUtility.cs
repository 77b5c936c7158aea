using System.Numerics;

namespace Nelvora.Core.Maths;

public static class MathUtility
{
    public static float GetPercentage(float percentage, int currentIndex, int total) => (currentIndex + percentage) / total;

    /// <summary>The next lower multiple of the base.</summary>
    public static int BaseNumber(int number, int baseNumber) => baseNumber * (int)MathF.Floor((float)number / baseNumber);

    /// <summary>Returns an angle from 0 up to 360 degrees, without 360.</summary>
    public static float NormalizeAngle(float angle)
    {
        angle %= 360;
        if (angle < 0)
            angle += 360;
        // The least angle below 0 is rounded up to a whole turn.
        return angle < 360 ? angle : 0;
    }

    /// <summary>Returns true if the angle is between the second bound and the first. If these are far apart, the range crosses 360 degrees.</summary>
    public static bool IsAngleBetween(float angle, float min, float max) =>
        max - min > 180 ? (angle >= max && angle <= 360) || (angle >= 0 && angle <= min) : angle >= max && angle <= min;

    /// <summary>
    /// Returns true if the item, seen from above, is among the walls in these sorted directions. If there is more than half a turn without one
    /// between two of them, that is the open side; otherwise it is where the list begins anew.
    /// </summary>
    public static bool IsItemInCorner(Vector3 center, Vector3 item, List<float>? cornerAngles)
    {
        if (cornerAngles is not { Count: >= 2 })
            return false;
        var angle = NormalizeAngle(float.RadiansToDegrees(MathF.Atan2(item.Z - center.Z, item.X - center.X)));
        for (var i = 1; i < cornerAngles.Count; i++)
        {
            if (cornerAngles[i] - cornerAngles[i - 1] > 180)
                return IsAngleBetween(angle, cornerAngles[i - 1], cornerAngles[i]);
        }
        return IsAngleBetween(angle, cornerAngles[^1], cornerAngles[0]);
    }
}
