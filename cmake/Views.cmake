# View classes of the pages, written by tools/viewgen from content/pages.
add_library(views INTERFACE)
