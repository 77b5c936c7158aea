using System.Security.Cryptography;
using System.Text;

namespace Nelvora.Core.Texts;

/// <summary>Ids of events that the game plans itself: the same name and times always give the same one.</summary>
public static class StringUtils
{
    public static string Hash256(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    public static string GenerateEventId(string eventName, DateTime startTime, DateTime endTime) =>
        $"{eventName}_{startTime:O}_{Hash256($"{eventName}_{startTime}_{endTime}")}";

    public static string GenerateConfigurationId(string eventName, DateTime startTime, DateTime endTime, string? segment)
    {
        var id = GenerateEventId(eventName, startTime, endTime);
        return string.IsNullOrEmpty(segment) ? id : $"{id}_{segment}";
    }
}
