using Core.NewInitializationFlow;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Features.Album.Event;

public sealed class AlbumConfigModel : DataModel
{
    public Dictionary<string, int>? unlockLevels;
    public CardsTradingConfig? cardsTrading;
}

/// <summary>
/// The general settings for albums: from which level on there are any, and how cards are given to friends. The attributes name the values that ship
/// with the game. Later values only come from the backend, even if the rest of the configuration has another source.
/// </summary>
public sealed class AlbumConfigData : BaseData<AlbumConfigModel, AlbumConfigData>, IConfigurationHolder
{
    [Configured("unlockLevels")]
    public static Dictionary<string, int>? UnlockLevels { get => Instance.model.unlockLevels; set => Set(ref Instance.model.unlockLevels, value); }
    [Configured("cardsTrading")]
    public static CardsTradingConfig? CardsTrading { get => Instance.model.cardsTrading; set => Set(ref Instance.model.cardsTrading, value); }

    /// <summary>Null if every player has the album.</summary>
    public static int? UnlockLevel =>
        UnlockLevels?.TryGetValue(Modules.CardsLiveOp.CardsLiveOpConst.CardsEventTypeEventSubType, out var level) == true ? level : null;

    public void InitializeConfig(GameConfig config, IConfigDefaultsService defaults)
    {
        UnlockLevels = config.UnlockLevels;
        CardsTrading = config.CardsTrading ?? CardsTrading;
    }
}
