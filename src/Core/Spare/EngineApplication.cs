/*
 * Answers questions about the running program, partly with fixed values and partly from the host,
 * the runtime and the system.
 */
using Nelvora.Engine.Hosting;

namespace Nelvora.Core.Foundation;

public static partial class EngineApplication
{
    public static bool IsEditor => false;
    public static bool IsPlaying => true;
    public static string DataPath => AppContext.BaseDirectory;
    public static bool IsBatchMode => GameHost.Current.Window == null;
    public static string EngineVersion => Facts.Value.Version;
    public static string DeviceTypeName => DeviceType.ToString();
    /// <summary>
    /// Names the system that really runs the process, while RuntimePlatformName is fixed.
    /// </summary>
    public static string Platform => Environment.OSVersion.Platform.ToString();
    public static string Identifier => "com.quillfen.nelvora";
    public static bool IsDevelopmentBuild => false;
    public static string RuntimePlatformName => "android";
}
