using System.IO.Compression;
using System.Text;
using Core.BackendEnvironments;
using Nelvora.Engine.Web;
using Newtonsoft.Json;

namespace Core.Analytics;

/// <summary>Brings packed reports to the service that collects them.</summary>
public sealed class LogReporter(IBackendEnvironmentService environment)
{
    /// <summary>Returns the service's answer, or null if it hasn't accepted the reports.</summary>
    public async Task<string?> ReportLog(byte[] bytes)
    {
        var request = new WebRequest("POST", new Uri(environment.Environment.AnalyticsUrl)) { Body = bytes };
        request.Headers["x-compress"] = "true";
        request.Headers["Content-Encoding"] = "gzip";
        return await request.Send() is { IsSuccess: true } answer ? answer.Text : null;
    }
}

/// <summary>The service's response. Whatever its code, the reports have been accepted.</summary>
public sealed record DispatchResponce([property: JsonProperty("code")] string? Code);

/// <summary>Helps developers to look for a report that doesn't arrive.</summary>
public static class QZDebugLog
{
    public static void Log(string message) => Nelvora.Engine.Hosting.Log.Info($"[QZLog] {message}");
}

public static class GZipUtil
{
    public static byte[] Compress(byte[] bytes)
    {
        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionMode.Compress))
            gzip.Write(bytes);
        return packed.ToArray();
    }
}

/// <summary>Reports as they travel: a line about the device, then a line for each.</summary>
public static class ReportBody
{
    /// <summary>Null if there are no reports.</summary>
    public static byte[]? GetReportsBytes(IReadOnlyCollection<ReportItem> reports, string deviceInfo)
    {
        if (reports.Count == 0)
            return null;
        var text = new StringBuilder().Append("{\"event\":\"device_info\",\"msg\":").Append(deviceInfo).Append('}');
        // The service expects an additional brace at the end of each report, although that isn't valid JSON.
        foreach (var report in reports)
            text.Append('\n').Append(report).Append('}');
        return GZipUtil.Compress(Encoding.UTF8.GetBytes(text.ToString()));
    }
}
