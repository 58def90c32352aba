/*
 * Gets players' pictures by id, from memory if one was stored less than 3600 seconds ago and
 * otherwise through FacebookRequests, whose result is stored for later calls; the extension
 * methods all end in the fbPicture of an IFacebook and share its cache.
 */
namespace Quorvel.Framework;

/// <summary>Players' pictures. One that was shown within the hour is there at once.</summary>
public sealed class PictureImplementation(ISocialSdk sdk)
{
    private readonly HourCache<Texture> _pictureCache = new();

    public void GetPicture(string facebookId, Action<Texture>? success, Action? failure)
    {
        // A hit calls success before GetPicture returns, so the caller must be ready for it by
        // then.
        if (_pictureCache.TryGet(facebookId, out var picture))
        {
            success?.Invoke(picture);
            return;
        }
        FacebookRequests.GetPicture(sdk, facebookId, loaded =>
        {
            _pictureCache.Store(facebookId, loaded);
            success?.Invoke(loaded);
        }, failure);
    }

    public void WarmupCache(IEnumerable<string> facebookIds)
    {
        // Without callbacks a loaded picture is only stored, and an id still in the cache costs no
        // request.
        foreach (var id in facebookIds)
            GetPicture(id, null, null);
    }
}

public static class PictureExtensions
{
    public static void GetMyPicture(this IFacebook fb, Action<Texture>? success, Action? failure) =>
        fb.fbPicture.GetPicture(fb.GetUserId() ?? "", success, failure);

    public static void GetPicture(this IFacebook fb, string facebookId, Action<Texture>? success, Action? failure) =>
        fb.fbPicture.GetPicture(facebookId, success, failure);

    public static void GetPicture(this FBUser user, Action<Texture>? success, Action? failure) =>
        ServiceLocator.Instance.GetService<IFacebook>().GetPicture(user.Id, success, failure);
}
