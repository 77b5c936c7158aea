namespace Modules.SocialLogin.Scripts;

/// <summary>A line for the log.</summary>
public static class SocialLoginLog
{
    public static void Log(string message) => Nelvora.Engine.Hosting.Log.Info("[SocialLoginLog] " + message);
}
