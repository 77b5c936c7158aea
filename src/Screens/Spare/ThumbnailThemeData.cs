/*
 * Looks themes up by id and keeps their thumbnails: a remote asset also sets the remote flag,
 * which a local asset leaves as it is.
 */
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Data.GameItems;

public partial class ThumbnailThemeData
{
    public static bool IdExist(int themeId) => GetThemeDataWithThemeId(themeId) != null;
    public void SetRemoteAsset(IAsset asset)
    {
        _remoteThumbnail = asset;
        _isRemote = true;
    }
    public void SetLocalAsset(ResourceAsset asset) => _localThumbnail = asset;
    public string GetLocalizationId() => themeNameLocalizationId;
}
