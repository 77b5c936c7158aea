/*
 * Pins down three device helpers: the rating of weak hardware, the masking of player data in
 * metrics, and calls to phone features that may be absent. The metric test reads what reaches the
 * inner metric, while the phone test listens to the engine's log.
 */
using Metrics.Core;
using Nelvora.Core.Devices;
using Nelvora.Engine.Hosting;

namespace Nelvora.Core.Tests.Devices;

public class DeviceTests
{
    /// <summary>
    /// Either reason is enough: with 4096 megabytes the chip decides, with 4095 even the Adreno 740
    /// counts as weak.
    /// </summary>
    [Theory]
    [InlineData(4096, "Mali-G72 MP3", true)]
    [InlineData(4096, "Mali-G710", true)]
    [InlineData(4096, "Adreno (TM) 618", true)]
    [InlineData(4096, "Adreno (TM) 740", false)]
    [InlineData(4095, "Adreno (TM) 740", true)]
    public void LittleMemoryOrAnOldGraphicsChipMakeADeviceWeak(int megabytes, string gpu, bool isWeak) =>
        Assert.Equal(isWeak, SystemInfoUtilities.IsWeak(megabytes, gpu));

    [Fact]
    public void MetricsNeverTellWhoPlays()
    {
        var metric = new Written();
        // Values are replaced by their key, so "u7" becomes "user_id" wherever it occurs. Empty
        // and null secrets replace nothing.
        new SecureMetricWrapper(metric, new() { ["nobody"] = "", ["missing"] = null, ["user_id"] = "u7" })
            .Write("url", "/u7/friends/u7").Write("kind", "win").Write("none", null);
        Assert.Equal(["url=/user_id/friends/user_id", "kind=win", "none="], metric.Lines);
    }

    [Fact]
    public void MissingPhoneFeaturesAreLoggedAndReturnNothing()
    {
        var lines = new List<string>();
        void Hear(LogEntry entry) => lines.Add(entry.Text);
        Log.Written += Hear;
        PlatformClasses.Register("Torch", "level", () => 3);
        Assert.Equal(3, AndroidUtil.MakeStaticFunctionCall<int>("Torch", "level"));
        Assert.Equal(0, AndroidUtil.MakeStaticFunctionCall<int>("Torch", "colour"));
        // Log.Written is static, so the listener has to be taken off again.
        Log.Written -= Hear;
        Assert.Equal("[AndroidUtil] - this device has no Torch.colour", Assert.Single(lines));
    }

    private sealed class Written : IMetric
    {
        public List<string> Lines { get; } = [];

        public void Write(string dimension, string? value) => Lines.Add($"{dimension}={value}");
    }
}
