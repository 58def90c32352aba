using Xunit;

namespace Hollowmarch.Ecs.Tests;

public sealed class UniqueTests
{
    private readonly LandContext land = new Contexts().land;

    [Fact]
    public void A_second_carrier_is_refused_with_what_to_do_instead()
    {
        var stage = land.SetStage("camp", null);

        var error = Assert.Throws<EcsException>(() => land.SetStage("cave", null));

        Assert.StartsWith("Could not set Stage!\nLand already has an entity with Hollowmarch.Ecs.Tests.StageComponent!", error.Message);
        Assert.Equal(
            "You should check if the context already has a stageEntity before setting it or use context.ReplaceStage().",
            error.Hint);
        Assert.Equal([stage], land.GetEntities());

        land.ReplaceStage("cave", null);
        Assert.Equal("cave", stage.stage.id);
        land.RemoveStage();
        Assert.False(stage.IsEnabled);
        Assert.False(land.hasStage);
        Assert.Throws<EcsException>(() => land.stage);
    }

    [Fact]
    public void Clearing_a_unique_flag_destroys_its_entity_on_the_context_only()
    {
        var entity = land.CreateEntity();
        entity.isPicked = true;
        entity.AddHeat(1, null);
        land.isPicked = true;
        Assert.Equal(entity, land.pickedEntity);

        entity.isPicked = false;
        Assert.True(entity.IsEnabled);

        entity.isPicked = true;
        land.isPicked = false;
        Assert.False(entity.IsEnabled);

        land.CreateEntity().isPicked = true;
        land.CreateEntity().isPicked = true;
        Assert.Throws<EcsException>(() => land.isPicked);
    }
}
