using System.Text;
using Logger.Services;
using Nelvora.Engine.Web;

namespace Nelvora.Game.Analytics.Errors;

/// <summary>Brings a report to the service that takes logs.</summary>
public static class HttpWebRequestReporter
{
    private const int RetryCount = 3;

    /// <summary>Tries again only if there was no answer. An error answer would be the same next time.</summary>
    public static async Task<bool> SendReport(Uri url, string payload, ITimeProvider time)
    {
        for (var attempt = 0; attempt < RetryCount; attempt++)
        {
            var request = new WebRequest("POST", url) { Body = Encoding.UTF8.GetBytes(payload), Timeout = TimeSpan.FromSeconds(100) };
            request.Headers["Content-Type"] = "application/json; charset=utf-8";
            request.Headers["x-request-timestamp"] = $"{time.UtcNow.Ticks}";
            var answer = await request.Send();
            if (answer.Status != 0)
                return answer.IsSuccess;
            CoreLogger.LogWarning(answer.Error, ErrorTags.Global);
        }
        return false;
    }
}
