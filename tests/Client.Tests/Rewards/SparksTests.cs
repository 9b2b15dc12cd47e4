/*
 * Plays the particle styles of UiSparks one after another on a canvas and writes down what
 * PaintReader sees at four moments. The lines, one for each style, are compared with the accepted
 * text, so a change to the motion shows up as a difference there.
 */
using Brightoak.Desktop;
using Brightoak.UI;

/// <summary>Sparks.txt holds where the particles of rewards are in the course of time.</summary>
public sealed class SparksTests : GameTest
{
    [Fact]
    public void Particles_fly_where_they_should()
    {
        var reader = new PaintReader();
        GameBootstrap.Register();
        var canvas = UiCanvas.Make("Canvas", null, reader.Camera);
        canvas.Object.Get<UiScaler>()!.Mode = ScaleMode.Fixed;
        var book = new List<string>();
        foreach (
            var (name, style) in new[]
            {
                (nameof(UiSparks.Trail), UiSparks.Trail),
                (nameof(UiSparks.Fountain), UiSparks.Fountain),
                (nameof(UiSparks.Coins), UiSparks.Coins),
                (nameof(UiSparks.Motes), UiSparks.Motes),
                (nameof(UiSparks.Dust), UiSparks.Dust),
                (nameof(UiSparks.Confetti), UiSparks.Confetti),
                (nameof(UiSparks.Glitter), UiSparks.Glitter),
                (nameof(UiSparks.Gather), UiSparks.Gather),
            }
        )
        {
            // Seeding again for each style keeps its line independent of how many random numbers
            // the styles before it used.
            Rng.Seed(1);
            var sparks = UiSparks.Add(canvas.Object.Rect, style, name);
            Frames();
            sparks.Play();
            var looks = new List<string>();
            // These are steps, not moments: the looks are taken 4, 14, 28 and 42 frames after
            // Play.
            foreach (var frames in new[] { 4, 10, 14, 14 })
            {
                Frames(frames);
                looks.Add(reader.Read() ?? "nothing");
            }
            book.Add($"{name}: {string.Join("; ", looks)}");
            sparks.Stop();
        }
        AcceptedText.Check("Sparks.txt", book);
    }
}
