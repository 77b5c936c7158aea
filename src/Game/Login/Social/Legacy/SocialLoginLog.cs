/*
 * Writes messages to the engine's info log behind a fixed tag.
 */
namespace Modules.SocialLogin.Scripts;

public static class SocialLoginLog
{
    public static void Log(string message) => Nelvora.Engine.Hosting.Log.Info("[SocialLoginLog] " + message);
}
