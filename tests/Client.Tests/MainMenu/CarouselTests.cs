/*
 * Tests a carousel through its scroll position, its autoplay and the removal of slides. Make
 * builds one with three slides in a bare canvas, and AssertShown then compares world positions, so
 * a test checks what is on screen as well as the index in FocusPanel. Frames have to run between
 * an action and its check, because the slides move over time.
 */
using Brightoak.UI;

public sealed class CarouselTests : AppTest
{
    [Theory]
    [InlineData(1.4f, -500, 2)]
    [InlineData(1.4f, 500, 1)]
    [InlineData(1.4f, 0, 1)]
    [InlineData(1.6f, 0, 2)]
    [InlineData(2.3f, -500, 2)]
    public void A_release_goes_to_the_slide_that_it_is_near_or_flung_to(float position, float speed, int slide)
    {
        var carousel = Make(false);
        var scroll = carousel.Object.GetInChildren<ScrollView>()!;
        // Three slides are two steps apart, so slide 1.4 lies at 0.7 of the scroll range. From
        // there a speed of -500 lands on slide 2, while standing still falls back to 1.
        scroll.HorizontalPosition = position / 2;
        scroll.Velocity = new Vec2(speed, 0);
        carousel.SetStateDragging();
        Frames(30);
        Assert.Equal(slide, carousel.FocusPanel);
        AssertShown(carousel, slide);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void It_goes_round_by_itself_unless_locked_and_closes_the_gap_of_a_removed_slide(bool endless)
    {
        var carousel = Make(endless);
        foreach (var slide in (int[])[1, 2, 0, 1])
        {
            var before = carousel.FocusPanel;
            Until(() => carousel.FocusPanel != before);
            Frames(30);
            AssertShown(carousel, slide);
        }

        carousel.SetAutoPlayLock(true);
        Frames(400);
        AssertShown(carousel, 1);
        // Autoplay is still locked, so only the removal can bring slide 2 into view.
        carousel.RemoveSlide(1);
        Frames(30);
        AssertShown(carousel, 2);
    }

    private static Carousel Make(bool endless)
    {
        var carousel = Build(
                "Canvas",
                null,
                static root =>
                {
                    root.Rect.MakeCanvas();
                    root.Rect.Widget<Carousel>().Sized(600, 200);
                },
                true
            )
            .GetInChildren<Carousel>()!;
        carousel.InfiniteScroll = endless;
        for (var i = 0; i < 3; i++)
            carousel.AddSlide(carousel.Content.Box($"Slide {i}").Sized(600, 100).Object);
        carousel.Init(null);
        Frames(3);
        return carousel;
    }

    private static void AssertShown(Carousel carousel, int slide)
    {
        Assert.Equal(carousel.Transform.Position.x, carousel.Content.Object.Find($"Slide {slide}")!.Transform.Position.x, 1f);
        var dots = carousel.Object.Find("Dots")!.Transform;
        // The selector is the child after the last dot. The remainder maps a FocusPanel past the
        // last slide back to a dot: 4 of 3 gives dot 1.
        var (dot, selector) = (dots.Child(carousel.FocusPanel % carousel.SlideCount), dots.Child(carousel.SlideCount));
        Assert.Equal(dot.Object.Rect.WorldBounds.Center.x, selector.Object.Rect.WorldBounds.Center.x, 1f);
    }
}
