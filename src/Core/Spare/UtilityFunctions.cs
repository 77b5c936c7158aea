using System.Globalization;

namespace DefaultNamespace;

public static partial class UtilityFunctions
{
    /// <summary>Reads 1.2.3 as 123, and 2.10.0 as 2100. Such numbers don't tell which version is newer: use <see cref="CompareVersions"/>.</summary>
    public static bool TryParseAppVersion(string appVersion, out long version) =>
        long.TryParse(appVersion.Replace(".", ""), NumberStyles.Integer, CultureInfo.InvariantCulture, out version);
}
