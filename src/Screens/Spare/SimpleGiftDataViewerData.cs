using Modules.Gift.Scripts;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Data.GameItems;

/// <summary>A piece of music, by its number.</summary>
public sealed class MusicDataContainer : GameItem
{
    public string audioClip = "";

    public static MusicDataContainer? GetMusicDataContainer(int id) => GameItemManager.GetGameItem<MusicDataContainer>("Musics", id);
}

/// <summary>How older tables number the pictures of gifts, in two sizes. The game has no such tables any more: it asks GiftPictures.</summary>
public sealed class SimpleGiftDataViewerData : GameItem
{
    public string giftType = "", giftSprite = "";

    public static SimpleGiftDataViewerData? GetGSimpleGiftDataViewerDataWithGiftData(GiftData gift) =>
        GameItemManager.GetGameItem<SimpleGiftDataViewerData>("SimpleGiftDataViewerData", IdOf(gift));

    public static SimpleGiftDataViewerData? GetSmallSimpleGiftDataViewerDataWithGiftData(GiftData gift) =>
        GameItemManager.GetGameItem<SimpleGiftDataViewerData>("SimpleGiftDataViewerData128", IdOf(gift));

    internal static int IdOf(GiftData gift) => gift.giftType switch
    {
        GiftType.Booster => OfBooster(gift.type, 4, 5, 6, 19),
        GiftType.LimitedBooster => OfBooster(gift.type, 15, 16, 17, 18),
        GiftType.LimitlessLife => 3,
        GiftType.Life => 1,
        GiftType.GiftBox => 7,
        GiftType.MultiplierBy2 => 14,
        GiftType.NewPrebooster or GiftType.NewLimitedPrebooster => 19 + gift.type,
        _ => 0,
    };

    private static int OfBooster(int booster, int compass, int timeFreeze, int sizeIncrease, int magnet) => booster switch
    {
        0 => compass,
        1 => timeFreeze,
        2 => sizeIncrease,
        4 => magnet,
        _ => throw new ArgumentOutOfRangeException(nameof(booster), booster, "there is no such booster"),
    };
}

/// <summary>A theme of collections, by its number.</summary>
public sealed class CollectionThemeData : GameItem
{
    public string themeName = "", collectionSprite = "";

    public static CollectionThemeData? GetCollectionThemeDataWithThemeId(int id) =>
        GameItemManager.GetGameItem<CollectionThemeData>("CollectionTheme", id);
}

/// <summary>The colours by the numbers of their icons.</summary>
public enum IconColors { Red = 0, Orange = 1, Yellow = 2, Green = 3, Blue = 4, Purple = 5, Pink = 6, Mix = 7, Brown = 8 }

/// <summary>An icon whose picture ships with the game or comes from outside.</summary>
public sealed class IconTypeData : GameItem
{
    public const string TableName = "Icon";

    public string? iconName;
    public IconColors iconColor;
    public ResourceAsset? _localIconSprite;
    public bool _isRemote;
    public IAsset? _remoteIconSprite;

    public IAsset? IconSprite => _isRemote ? _remoteIconSprite : _localIconSprite;

    public static IconTypeData? GetIconTypeData(int id) => GameItemManager.GetGameItem<IconTypeData>(TableName, id);

    public void SetRemoteAsset(IAsset asset)
    {
        _remoteIconSprite = asset;
        _isRemote = true;
    }
    public void SetLocalAsset(ResourceAsset resource) => _localIconSprite = resource;
}

/// <summary>A letter as a picture, for words on the win screen.</summary>
public sealed class WinScreenLetterContainer : GameItem
{
    public int width = 10;
    public string letterImage = "", letter = "";

    public static WinScreenLetterContainer? GetWinScreenLetterContainer(int id) =>
        GameItemManager.GetGameItem<WinScreenLetterContainer>("WinScreenLetterContainer", id);
}
