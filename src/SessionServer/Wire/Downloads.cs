using Microsoft.AspNetCore.Http;
using Microsoft.Net.Http.Headers;

namespace Brightoak.Server;

internal static class Downloads
{
    public static Task SendText(HttpContext http, string text, string type = "text/plain")
    {
        http.Response.ContentType = type + "; charset=utf-8";
        return http.Response.WriteAsync(text, http.RequestAborted);
    }

    /// <summary>Honours one byte range, with which a client takes up a broken download.</summary>
    public static async Task Send(HttpContext http, byte[] file)
    {
        var response = http.Response;
        var part = file.AsMemory();
        if (http.Request.GetTypedHeaders().Range?.Ranges is { Count: 1 } ranges && ranges.First() is var range)
        {
            var first = range.From ?? Math.Max(0, file.Length - range.To!.Value);
            var last = range is { From: not null, To: { } to } ? Math.Min(to, file.Length - 1) : file.Length - 1;
            if (first > last)
            {
                response.GetTypedHeaders().ContentRange = new ContentRangeHeaderValue(file.Length);
                throw new HttpStatusException(StatusCodes.Status416RangeNotSatisfiable);
            }
            response.StatusCode = StatusCodes.Status206PartialContent;
            response.GetTypedHeaders().ContentRange = new ContentRangeHeaderValue(first, last, file.Length);
            part = part[(int)first..(int)(last + 1)];
        }
        response.ContentType = "application/octet-stream";
        response.ContentLength = part.Length;
        await response.Body.WriteAsync(part, http.RequestAborted);
    }
}
