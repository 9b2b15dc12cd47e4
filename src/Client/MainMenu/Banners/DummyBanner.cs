/// <summary>What the carousel shows when it has nothing else.</summary>
public class DummyBanner : BaseTimedBanner
{
    public void Setup(Proto.BannerPresentation presentation)
    {
        var modeParams = new ModeParams { UsesTimer = false };
        modeParams.SetBannerPresentation(presentation);
        SetupInternal(modeParams);
    }
}
