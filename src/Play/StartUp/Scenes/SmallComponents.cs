using Nelvora.Engine.Devices;

namespace Nelvora.Game.StartUp.Scenes;

/// <summary>A player who thinks doesn't touch the screen: it must not go dark.</summary>
public sealed class PreventSleep : Component
{
    protected override void OnWake() => GameHost.Current.Part<DeviceServices>().SleepTimeout = DeviceServices.NeverSleep;
}

/// <summary>Takes away the picture that the device shows for a program that starts, as soon as the game has one of its own.</summary>
public sealed class CustomSplashController : Component
{
    private static bool _didStartRendering;

    protected override void OnStart() => HideWhenDrawn().Forget();

    private static async Task HideWhenDrawn()
    {
        await Wait.Drawn();
        if (_didStartRendering)
            return;
        _didStartRendering = true;
        GameHost.Current.Part<DeviceServices>().HideSplashFromEngine();
    }
}
