namespace Quorvel.Pinegrove;

/// <summary>Everything that stands in the scene before the game starts: camera, canvases, splash screen, and <see cref="Init"/>.</summary>
internal static class FirstScene
{
    private const int TutorialOrder = 50;
    private const int SplashOrder = 100;

    public static void Build()
    {
        ViewTemplates.Register();
        PrivacyDialogs.Register();

        var camera = new SceneObject("Main Camera");
        camera.Transform.Position = Constants.Camera.DEFAULT_POSITION;
        camera.Add<WorldCamera>(view => view.Size = Constants.Camera.CAMERA_DEFAULT_SIZE);

        var tutorial = SceneObject.InCanvas("TutorialCanvas");
        tutorial.Tag = "TutorialCanvas";
        tutorial.Add<Canvas>().Order = TutorialOrder;

        var cover = SceneObject.InCanvas("SplashCanvas");
        cover.Add<Canvas>().Order = SplashOrder;
        var splash = Kit.Box(cover, "SplashScreen").Add<SplashScreen>();

        MainCanvas.Build(splash, tutorial);

        new SceneObject("Init").Add<Init>();
    }
}
