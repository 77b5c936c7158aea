using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Data.GameItems;

/// <summary>A theme's small picture, from the game or from outside.</summary>
public sealed class ThumbnailThemeData : GameItem
{
    public const string TableName = "ThumbnailThemeData";

    public string themeName = "", themeNameLocalizationId = "THEME_NAME_1";

    private ResourceAsset? _localThumbnail;
    private IAsset? _remoteThumbnail;
    private bool _isRemote;

    public IAsset? ThumbnailAsset => _isRemote ? _remoteThumbnail : _localThumbnail;

    public static ThumbnailThemeData? GetThemeDataWithThemeId(int id) => GameItemManager.GetGameItem<ThumbnailThemeData>(TableName, id);
    public static bool IdExist(int themeId) => GetThemeDataWithThemeId(themeId) != null;

    public void SetRemoteAsset(IAsset asset) => (_remoteThumbnail, _isRemote) = (asset, true);
    public void SetLocalAsset(ResourceAsset asset) => _localThumbnail = asset;
    public string GetLocalizationId() => themeNameLocalizationId;
}
