using Nelvora.Engine.Devices;

namespace Nelvora.Game.Screens.Popups.Updates;

/// <summary>The address of the newest version. The login sends it if this version is too old.</summary>
public sealed class UpdatePopupModel
{
    public string UpdateUrl { get; set; } = "";
}

public sealed class UpdateCommand(UpdatePopupModel model, ILogger logger)
{
    private readonly string _updateUrl = model.UpdateUrl;

    public void Execute()
    {
        if (_updateUrl.Length == 0)
            logger.Error($"Tried to update update url {_updateUrl} but the url is null. user will not be able to open the app store");
        else
            GameHost.Current.Part<DeviceServices>().OpenUrl(_updateUrl);
    }
}

[RootInstaller]
public sealed class UpdatesInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<UpdatePopupModel>().Single();
}
