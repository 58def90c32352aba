using Xunit;

namespace Hollowmarch.Ecs.Tests;

public sealed class IndexTests
{
    private readonly Contexts contexts = new();

    [Fact]
    public void A_second_entity_for_a_primary_key_is_refused_and_nothing_changes()
    {
        var land = contexts.land;
        var (first, second) = (land.CreateEntity(), land.CreateEntity());
        first.AddKey("a");
        second.AddKey("b");
        var collector = land.CreateCollector(LandMatcher.Key.AddedOrRemoved());

        Assert.Throws<EcsException>(() => second.ReplaceKey("a"));
        Assert.Throws<EcsException>(() => land.CreateEntity().AddKey("a"));
        Assert.Throws<EcsException>(() => land.CreateEntity().AddKey(null!));

        Assert.Equal(first, land.GetEntityWithKey("a"));
        Assert.Equal(second, land.GetEntityWithKey("b"));
        Assert.Equal("b", second.key.id);
        Assert.Equal(0, collector.Count);

        first.ReplaceKey("a");
        first.ReplaceKey("c");
        second.ReplaceKey("a");
        Assert.Equal([second, null, first], new[] { "a", "b", "c" }.Select(land.GetEntityWithKey));

        first.Destroy();
        Assert.Null(land.GetEntityWithKey("c"));
    }

    [Fact]
    public void Sets_stand_in_order_of_filing_and_may_be_walked_while_they_change()
    {
        var land = contexts.land;
        var trees = Enumerable.Range(0, 5).Select(_ => land.CreateEntity()).ToArray();
        foreach (var tree in trees)
            tree.AddKind("tree");
        contexts.book.CreateEntity().AddKind("tree");
        trees[1].ReplaceKind("stump");
        trees[1].ReplaceKind("tree");

        Assert.Equal([trees[0], trees[2], trees[3], trees[4], trees[1]], land.GetEntitiesWithKind("tree"));
        foreach (var tree in land.GetEntitiesWithKind("tree"))
            tree.Destroy();
        Assert.Empty(land.GetEntitiesWithKind("tree"));
        Assert.Single(contexts.book.GetEntitiesWithKind("tree"));
    }
}
