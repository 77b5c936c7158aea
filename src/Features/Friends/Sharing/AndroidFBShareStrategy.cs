/*
 * Finds an installed messenger by its package name and hands it the title and the link through the
 * device's services.
 */
using Nelvora.Engine.Devices;
using Nelvora.Game.Analytics.Errors;

namespace Nelvora.Features.Friends.Sharing;

/// <summary>
/// There are two of these messengers, and the larger one is tried first. Devices without them, such as desktops, share in another way.
/// </summary>
public sealed class AndroidFBShareStrategy(ILogger logger) : IFacebookShareStrategy
{
    public const string cFacebookMessengerPackageName = "com.facebook.orca", cFacebookMessengerLitePackageName = "com.facebook.mlite";

    private static DeviceServices Device => GameHost.Current.Part<DeviceServices>();

    public bool IsMessengerAvailable()
    {
        // A failed lookup is logged and counts as no messenger, so the caller gets an answer
        // instead of an exception.
        try
        {
            return Messenger != null;
        }
        catch (Exception error)
        {
            logger.Error($"{error.Message}{error.StackTrace}", ErrorTags.NativeSharing);
            return false;
        }
    }

    public void ShareWithMessenger(string contentUrl, string title)
    {
        // Does nothing without a messenger. The title is passed twice, alone and in front of the
        // link.
        if (Messenger is { } messenger)
            Device.ShareViaApp(title, $"{title} {contentUrl}", messenger);
    }

    /// <summary>
    /// Looked up anew on each use. The array's order decides which app wins, and null means that
    /// neither is there.
    /// </summary>
    private static string? Messenger => Array.Find([cFacebookMessengerPackageName, cFacebookMessengerLitePackageName], Device.HasApp);
}

[RootInstaller]
public sealed class NativeShareInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<AndroidFBShareStrategy>().AsInterfaces().Single();
}
