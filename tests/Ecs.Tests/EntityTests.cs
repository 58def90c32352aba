using Xunit;

namespace Hollowmarch.Ecs.Tests;

public sealed class EntityTests
{
    private readonly LandContext land = new Contexts().land;

    [Fact]
    public void Broken_rules_are_errors_that_change_nothing()
    {
        var entity = land.CreateEntity();
        entity.AddHeat(1, "sun");
        var dead = land.CreateEntity();
        dead.Destroy();

        Action[] mistakes =
        [
            () => entity.AddHeat(2, null),
            () => entity.RemoveKey(),
            () => _ = entity.key,
            () => dead.AddHeat(1, null),
            () => dead.ReplaceHeat(1, null),
            () => dead.RemoveHeat(),
            () => dead.isAlarm = true,
            () => dead.Destroy(),
            () => entity.Retain(this),
            () => entity.Release(land),
        ];
        entity.Retain(this);
        Assert.All(mistakes, mistake => Assert.NotEmpty(Assert.Throws<EcsException>(mistake).Hint));

        dead.isAlarm = false;
        Assert.False(dead.hasHeat);
        Assert.Equal(1, entity.heat.value);
        Assert.Equal([entity], land.GetGroup(LandMatcher.Heat).GetEntities());
    }

    [Fact]
    public void A_replacement_is_reported_as_removed_added_and_updated_before_the_old_instance_is_used_again()
    {
        var group = land.GetGroup(LandMatcher.Heat);
        var entity = land.CreateEntity();
        entity.ReplaceHeat(1, null);
        var first = entity.heat;

        var reports = new List<string>();
        group.EntityRemoved += (_, _, _, old) =>
        {
            land.CreateEntity().AddHeat(9, null);
            reports.Add($"removed {((HeatComponent)old).value}");
        };
        group.EntityAdded += (_, changed, _, now) =>
        {
            if (changed == entity)
                reports.Add($"added {((HeatComponent)now).value}");
        };
        group.EntityUpdated += (_, _, _, old, now) => reports.Add($"updated {((HeatComponent)old).value} {((HeatComponent)now).value}");
        entity.ReplaceHeat(2, null);

        Assert.Equal(["removed 1", "added 2", "updated 1 2"], reports);
        var other = land.CreateEntity();
        other.AddHeat(3, null);
        Assert.Same(first, other.heat);
    }

    [Fact]
    public void Listeners_of_a_group_find_every_other_group_and_index_up_to_date()
    {
        var both = land.GetGroup(LandMatcher.AllOf(LandMatcher.Key, LandMatcher.Heat));
        var seen = new List<(int, bool)>();
        land.GetGroup(LandMatcher.Key).EntityAdded += (_, entity, _, _) =>
            seen.Add((both.Count, land.GetEntityWithKey("a") == entity));

        var entity = land.CreateEntity();
        entity.AddHeat(1, null);
        entity.AddKey("a");

        Assert.Equal([(1, true)], seen);
    }

    [Fact]
    public void A_listener_may_destroy_the_entity_or_give_it_components_while_it_is_being_destroyed()
    {
        land.GetGroup(LandMatcher.Heat).EntityRemoved += (_, entity, _, _) => entity.ReplaceStage("late", null);
        land.GetGroup(LandMatcher.Key).EntityRemoved += (_, entity, _, _) => entity.Destroy();
        var entity = land.CreateEntity();
        entity.AddHeat(1, null);
        entity.AddKey("a");
        entity.Destroy();

        Assert.Equal(0, land.Count);
        Assert.Null(land.stageEntity);
        Assert.NotEqual(land.CreateEntity(), land.CreateEntity());
        Assert.Equal(2, land.GetEntities().Length);
    }

    [Fact]
    public void A_component_can_be_filled_from_another()
    {
        var template = new SparkComponent { others = [land.CreateEntity()] };
        var copy = new SparkComponent();
        LandComponentsLookup.CopyPublicMembers(LandComponentsLookup.Spark, template, copy);

        Assert.Same(template.others, copy.others);
    }

    /// <summary>Groups and collectors against a plain model, over many random changes with short-lived entities.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Groups_and_collectors_keep_members_and_order(int seed)
    {
        var random = new Random(seed);
        var group = land.GetGroup(LandMatcher.AllOf(LandMatcher.Alarm).AnyOf(LandMatcher.Heat, LandMatcher.Picked).NoneOf(LandMatcher.Blink));
        var collector = land.CreateCollector(group.Matcher.AddedOrRemoved());
        var living = new List<LandEntity>();
        var members = new List<LandEntity>();
        var collected = new List<LandEntity>();

        for (var step = 0; step < 5000; step++)
        {
            var entity = living.Count == 0 || random.Next(8) == 0 ? land.CreateEntity() : living[random.Next(living.Count)];
            if (!living.Contains(entity))
                living.Add(entity);

            switch (random.Next(living.Count > 60 ? 7 : 6))
            {
                case 0 or 1: entity.isAlarm = !entity.isAlarm; break;
                case 2: entity.isPicked = !entity.isPicked; break;
                case 3: entity.isBlink = !entity.isBlink; break;
                case 4 when entity.hasHeat: entity.RemoveHeat(); break;
                case 4 or 5:
                    if (entity.hasHeat && members.Contains(entity) && !collected.Contains(entity))
                        collected.Add(entity);
                    entity.ReplaceHeat(step, null);
                    break;
                default:
                    living.Remove(entity);
                    entity.Destroy();
                    break;
            }

            var matches = entity.isAlarm && (entity.hasHeat || entity.isPicked) && !entity.isBlink;
            if (matches != members.Contains(entity))
            {
                if (matches)
                    members.Add(entity);
                else
                    members.Remove(entity);
                if (!collected.Contains(entity))
                    collected.Add(entity);
            }

            if (random.Next(10) == 0)
            {
                Assert.Equal(members, group.GetEntities());
                Assert.Equal(living, land.GetEntities());
                Assert.Equal(collected, collector.GetEntities());
            }

            if (random.Next(100) == 0)
            {
                collector.Clear();
                collected.Clear();
            }
        }
    }

    [Fact]
    public void Matchers_print_their_components_and_combine_only_single_ones()
    {
        var matcher = LandMatcher.AllOf(LandMatcher.Key, LandMatcher.Heat).NoneOf(LandMatcher.Blink);

        Assert.Equal("AllOf(Heat, Key).NoneOf(Blink)", matcher.ToString());
        Assert.Equal("AllOf(2)", LandMatcher.AllOf(LandComponentsLookup.Alarm).ToString());
        Assert.Same(land.GetGroup(matcher), land.GetGroup(LandMatcher.AllOf(LandMatcher.Heat, LandMatcher.Key).NoneOf(LandMatcher.Blink)));
        Assert.Throws<EcsException>(() => LandMatcher.AnyOf(matcher));
    }
}
