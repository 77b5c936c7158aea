using System.IO.Compression;
using System.Text;
using Nelvora.Engine.Web;

namespace Core.Analytics;

/// <summary>Brings packed reports to the service that collects them.</summary>
public sealed class LogReporter(Uri analyticsServiceUrl)
{
    /// <summary>What the service answers; nothing if it hasn't taken the reports.</summary>
    public async Task<string?> ReportLog(byte[] bytes)
    {
        var request = new WebRequest("POST", analyticsServiceUrl) { Body = bytes };
        (request.Headers["x-compress"], request.Headers["Content-Encoding"]) = ("true", "gzip");
        return await request.Send() is { IsSuccess: true } answer ? answer.Text : null;
    }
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
    /// <summary>Nothing when there are no reports.</summary>
    public static byte[]? Pack(IReadOnlyCollection<ReportItem> reports, string deviceInfo)
    {
        if (reports.Count == 0)
            return null;
        var text = new StringBuilder().Append("{\"event\":\"device_info\",\"msg\":").Append(deviceInfo).Append('}');
        // One brace more than JSON has: the service expects it.
        foreach (var report in reports)
            text.Append('\n').Append(report).Append('}');
        return GZipUtil.Compress(Encoding.UTF8.GetBytes(text.ToString()));
    }
}
