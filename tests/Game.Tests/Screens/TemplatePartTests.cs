using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Behaviours for templates, each on a template of its own.</summary>
public sealed class TemplatePartTests : IDisposable
{
    private readonly Meadow meadow = new(4, 4);

    public void Dispose() => meadow.Dispose();

    [Fact]
    public void A_figure_looks_where_it_walks_but_not_where_it_is_carried()
    {
        var figure = new SceneObject("figure").Add<MinionViewController>();
        var entity = Meadow.Context.CreateEntity();
        entity.AddPosition(Vector3.Zero);
        ((ICampObjectView)figure).Show(entity);

        Assert.Equal(-1, Facing(new Vector3(-0.5f, 0)));
        Assert.Equal(-1, Facing(new Vector3(-0.45f, 0)));
        Assert.Equal(1, Facing(new Vector3(0, 0)));
        entity.AddDragging(Vector2.Zero);
        Assert.Equal(1, Facing(new Vector3(-2, 0)));

        float Facing(Vector3 place)
        {
            entity.ReplacePosition(place);
            meadow.Game.Step();
            return figure.Transform.LocalScale.x;
        }
    }

    [Fact]
    public void A_gust_and_a_short_lived_thing_clear_themselves_away()
    {
        Templates.Register("Gust", static root => root.Add<DistortionEffect>(gust =>
            (gust.distortionSprite, gust.curve) = (root.Add<Distortion>(), new Curve((0, 0), (0.5f, 0.1f), (1, 0)))));
        Templates.Register("Wisp", static root => root.Add<AnimationFXViewController>(static wisp => wisp.destroyTime = 0.5f));
        var gust = SceneObjectPool.Instance.GetObject("Gust");
        gust.SetActive(true);
        gust.Need<DistortionEffect>().StartAnimation();
        var wisp = Meadow.Context.CreateEntity();
        wisp.AddPrefab("Wisp");
        meadow.Game.Run(0.25f);
        Assert.Equal(0.1f, gust.Need<Distortion>().Strength, 0.01f);
        Assert.True(wisp.hasView);

        meadow.Game.Run(0.4f);
        Assert.False(gust.ActiveSelf);
        Assert.Same(gust, SceneObjectPool.Instance.GetObject("Gust"));
        Assert.False(wisp.IsEnabled);
    }

    [Fact]
    public void What_is_built_ahead_is_lent_first()
    {
        var built = 0;
        Templates.Register("Heavy", _ => built++);

        SceneObjectPool.Instance.SetInitial("Heavy", 2);
        Assert.Equal(2, built);
        Assert.NotSame(SceneObjectPool.Instance.GetObject("Heavy"), SceneObjectPool.Instance.GetObject("Heavy"));
        Assert.Equal(2, built);
    }

    [Fact]
    public void The_button_of_a_land_rests_until_the_land_may_be_opened()
    {
        Templates.Register("LandSign", static root =>
        {
            var sign = Kit.Button(root, ButtonColor.Orange, "", new Vector2(100, 100));
            root.Add<LockedLandViewController>(view =>
            {
                (view.unlockButton, view.buttonWidget) = (sign.Button, sign.Button.SceneObject.Need<QuorvelButton>());
                (view.indexTextLocked, view.indexTextUnlocked) = (sign.Label, sign.Label);
                view.anim = root.Add<AnimationPlayer>(static player => player.Add(new AnimationClip("ReadyToUnlock", 0.1f).Scale("", (0, 1), (0.1f, 1.2f))));
            });
        }, inCanvas: true);
        var land = Meadow.Context.CreateEntity();
        var view = SceneObjectPool.Instance.GetObject("LandSign").Need<LockedLandViewController>();
        land.AddLockedLand(7);
        ((IEntityListener)view).RegisterListeners(land);
        view.Show(land);
        Assert.Equal(("7", false), (view.indexTextLocked.Text, view.unlockButton.Interactable));
        Assert.Equal(Look.Grey, view.unlockButton.TargetGraphic!.Look);

        land.isUnlockable = true;
        view.OnUnlockable(land);
        Assert.True(view.unlockButton.Interactable);
        view.unlockButton.Click();
        Assert.True(land.isUnlock);
    }

    [Fact]
    public void The_button_of_a_level_leads_into_it()
    {
        var sign = Kit.Button(UIManager.Instance!.SceneObject, ButtonColor.Orange, "", new Vector2(100, 100));
        var view = sign.Button.SceneObject.Add<MapLevelViewController>(view => (view.button, view.text) = (sign.Button, sign.Label));
        view.Show(Meadow.Context.CreateEntity());
        view.button.Click();
        Assert.Equal(GameState.Level, Meadow.Context.gameStateEntity!.stateTransition.nextState);
    }

    [Fact]
    public void The_folding_card_tells_of_the_selected_object_and_sells_it()
    {
        var card = SceneObject.InCanvas("Card", UIManager.Instance!.SceneObject);
        card.Add<ObjectInfoLayout>();
        var layout = card.Need<ObjectInfoLayout>();
        layout.OnInitialize();
        layout.OnAppear(null!);
        Assert.False(layout.name.SceneObject.ActiveSelf);

        meadow.Put("firewood_1", 1, 1);
        meadow.Tap(1, 1);
        Assert.Equal(("Twig", "Sell\n1 Coin"), (layout.name.Text, layout.sellText.Text));
        layout.infoButton.Click();
        Assert.True(UIManager.Instance.IsOpen(UIIDs.Popups.CHAIN_INFO));
        layout.toggleButton.Click();
        Assert.False(layout.container.ActiveSelf);
        layout.sellButton.Click();
        meadow.Game.Step();
        Assert.True(Meadow.Context.hasSoldObject);
    }
}
