using Nelvora.Engine.Devices;
using Nelvora.Features.Album.Event;

namespace Modules.CardsLiveOp.Runtime;

/// <summary>Opens the place where players meet to exchange cards.</summary>
public static class PlayersGroup
{
    public static bool Exists => !string.IsNullOrEmpty(AlbumConfigData.CardsTrading?.GroupLink);

    public static void Open()
    {
        if (Exists)
            GameHost.Current.Part<DeviceServices>().OpenUrl(AlbumConfigData.CardsTrading!.GroupLink!);
    }
}
