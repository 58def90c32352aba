using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class PreviewTests
{
    private const string Twig = "firewood_1";
    private const string Bundle = "firewood_2";

    [Fact]
    public void Equal_pictures_are_shared_and_go_with_the_last_widget()
    {
        using var game = new GameDriver();
        game.Run(1);
        var others = ObjectPreviewer.Instance.CachedTextures;
        var (one, other, different) = (Preview(Twig), Preview(Twig), Preview(Bundle));
        game.Run(0.2f);

        Assert.NotNull(one.Texture);
        Assert.Same(one.Texture, other.Texture);
        Assert.NotSame(one.Texture, different.Texture);

        one.SceneObject.SetActive(false);
        Assert.Null(one.Texture);
        Assert.NotEqual(0, other.Texture!.Image.Handle);
        other.SetObjectId(Bundle);
        game.Run(0.2f);
        Assert.Equal(others + 1, ObjectPreviewer.Instance.CachedTextures);

        // Gone while its picture is being taken: the picture is given back all the same.
        one.SetObjectId("berries_1");
        one.SceneObject.SetActive(true);
        one.SceneObject.SetActive(false);
        other.SceneObject.SetActive(false);
        different.SceneObject.Destroy();
        game.Run(0.2f);
        Assert.Equal(others, ObjectPreviewer.Instance.CachedTextures);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void Nobody_waits_for_a_picture_that_is_no_longer_wanted()
    {
        using var game = new GameDriver();
        game.Run(1);
        var taken = ObjectPreviewer.Instance.GetPreview(Twig, 50, 50);
        var waiting = ObjectPreviewer.Instance.GetPreview(Bundle, 50, 50);

        Assert.False(ObjectPreviewer.Instance.CancelRequest(taken));
        Assert.True(ObjectPreviewer.Instance.CancelRequest(waiting));

        Assert.Equal((true, false), (taken.keepWaiting, waiting.keepWaiting));
    }

    private static ObjectPreview Preview(string id)
    {
        var place = Kit.Box(UIManager.Instance!.SceneObject, "Preview", new Vector2(300, 300));
        place.Rect.AnchoredPosition = new Vector2(0, 300 * place.SiblingIndex % 3);
        return place.Add<ObjectPreview>(preview => preview.objectId = id);
    }
}
